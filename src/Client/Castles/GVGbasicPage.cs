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
    public GVGbasicPage() => Build();

    /// <summary>Called with the order that the player has chosen; a team is chosen next.</summary>
    public Action<AttackType>? Ordered { get; set; }

    /// <summary>Called when the player wants to go home.</summary>
    public Action? Left { get; set; }

    /// <param name="waiting">Seconds until the team that was sent out meets an opponent; null while none is out.</param>
    public void ShowTime(int left, int ready, int attackers, int? waiting)
    {
        timeLabel.Text = Counted(left);
        attackLabel.Text = waiting is { } seconds ? Caption.Get("War_waiting", $"{seconds}") : Caption.Get("War_free", $"{ready}");
        attack.Enabled = waiting is null;
        (enemyAttackNumLabel.Count, face.Enabled) = (attackers, attackers > 0);
    }

    public void AddReport(string icon, string text, bool isOurs) => report.Children.Add(new FieldNote(icon, text, isOurs));

    public void AddTalk(string name, string text) => talk.Children.Add(new FieldNote("ChatOutline", $"{name}: {text}", isOurs: null));

    /// <summary>Opens the report or the chat at its newest lines.</summary>
    public void OpenView(int view)
    {
        views.Current = view;
        battleInfoLabel.SetShown(view == 0);
        chatRoomLabel.SetShown(view == 1);
        (view == 0 ? battleInfoLabel : chatRoomLabel).View.SetDragAmount(0, 1, updateScrollBars: true);
    }
}
