using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Castles;

/// <summary>An order for a team.</summary>
public enum AttackType
{
    attack = 0,
    defend = 1,
    fix = 2,
}

/// <summary>The page of a war between two guilds: the state of both castles, the report, and the player's three teams.</summary>
public sealed partial class GVGbasicPage : Panel
{
    /// <summary>The lines that are kept of the report and of the talk.</summary>
    private const int MostNotes = 100;

    private const int Report = 0, Talk = 1;

    private int notes, unread;

    public GVGbasicPage() => Build();

    /// <summary>Called with the order that the player has chosen; a team is chosen next.</summary>
    public Action<AttackType>? Ordered { get; set; }

    /// <summary>Called when the player wants to go home.</summary>
    public Action? Left { get; set; }

    /// <summary>Called with what the player says to the own guild.</summary>
    public Action<string>? Said { get; set; }

    /// <param name="left">Seconds that are left of the war. Below 0 nothing is known of it yet, and nothing shown.</param>
    /// <param name="waiting">Seconds until the team that was sent out meets an opponent; null while none is out.</param>
    /// <param name="isBroken">Whether there is something to mend.</param>
    public void ShowTime(int left, int ready, int attackers, int? waiting, bool isBroken)
    {
        state.SetShown(left >= 0);
        timeLabel.Text = Counted(Math.Max(0, left));
        attackLabel.Text = waiting is { } seconds ? Caption.Get("War_waiting", $"{seconds}") : Caption.Get("War_free", $"{ready}");
        bool isFree = waiting is null && left > 0;
        // Companies at home can mend while another one waits at the enemy's gate.
        (attack.Enabled, mend.Enabled) = (isFree, left > 0 && isBroken);
        (enemyAttackNumLabel.Count, face.Enabled) = (attackers, isFree && attackers > 0);
    }

    public void AddReport(string icon, string text, bool isOurs) => Add(battleInfoLabel, new FieldNote(icon, text, isOurs));

    /// <param name="isNew">Whether the player can't have read it before.</param>
    public void AddTalk(string name, string text, bool isNew)
    {
        Add(chatRoomLabel, new FieldNote("ChatOutline", $"{name}: {text}", isOurs: null));
        if (isNew && views.Current != Talk)
            views.SetNews(Talk, ++unread);
    }

    /// <summary>Puts a refused line back into the field.</summary>
    public void GiveBack(string text) => chatRoomSendLabel.GiveBack(text);

    private void Add(BaseScrollView<FieldNote> list, FieldNote note)
    {
        // The numbers keep the lines in their order.
        note.Name = $"{notes++}";
        list.Grid.AddObject(note);
        if (list.Grid.Objects.Count > MostNotes)
            list.RemoveOldest();
        list.Refresh(ListPlace.End);
    }

    private void SendMsg()
    {
        string text = chatRoomSendLabel.Value.Trim();
        if (text == "")
            return;
        ButtonSFX.Click();
        chatRoomSendLabel.Value = "";
        OpenView(Talk);
        Said?.Invoke(text);
    }

    /// <summary>Opens the report or the chat at its newest lines.</summary>
    public void OpenView(int view)
    {
        views.Current = view;
        battleInfoLabel.SetShown(view == Report);
        chatRoomLabel.SetShown(view == Talk);
        (view == Report ? battleInfoLabel : chatRoomLabel).View.SetDragAmount(0, 1, updateScrollBars: true);
        if (view == Talk)
            views.SetNews(Talk, unread = 0);
    }
}
