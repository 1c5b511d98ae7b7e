using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The room where four players wait for a raid: their seats, and beside them the chat or the helpers.</summary>
public sealed partial class RaidWaitingPage : CloseUpPage
{
    /// <summary>The address of the list from which the player chooses a companion for the raid.</summary>
    private const string UnitChoice = "/raidunitpage/";

    /// <summary>Seconds between two posts.</summary>
    private const float TalkPause = 3;

    /// <summary>Seconds between two looks at whose helpers have left.</summary>
    private const float HelpersEvery = 30;

    private RaidRoom? room;

    /// <summary>The selected member, whom the host can ask to leave.</summary>
    private string ActiveSelectKick = "";

    private string lastChatMsg = "";
    private double saidAt = -TalkPause;
    private int shownPause = -1;

    /// <summary>How much has been said, and how much of it the player has seen.</summary>
    private int said, seen;

    public override string URL => "/raidwaitingpage/";

    protected override string Outlook => "raids";

    /// <summary>Opens the page for a room that the player has entered.</summary>
    public static void Open(RaidRoom room) => UIFrameManager.Open<RaidWaitingPage>(page =>
    {
        page.room = room;
        (room.Changed, room.Ended) = (page.UpdateRaid, page.Leave);
        (page.lastChatMsg, page.ActiveSelectKick) = ("", "");
        // Whoever leaves it looks for another room of the same hill.
        if (room.Hill is { } hill)
            UIFrameManager.GetPage<RaidSearchPage>()?.BeginWith(hill);
    });

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        OpenView(0);
        ShowHelpers(RaidHelpers.OnSale);
        UpdateRaid();
        if (room is not null)
            StartRoutine("helpers", FollowHelpers());
    }

    /// <summary>Asks first, since a free place may be taken at once.</summary>
    protected override void LeaveFor(Action go) => RaidRoom.AskToLeave(room, () =>
    {
        Close();
        go();
    });

    /// <summary>Leaves the room, unless the battle begins.</summary>
    public override void OnClose()
    {
        base.OnClose();
        room?.Leave();
        room = null;
    }

    /// <param name="room">The number of the room.</param>
    /// <param name="members">The members in the order of their arrival.</param>
    public void Show(RaidHill hill, string room, IReadOnlyList<RaidMember> members)
    {
        bool isHost = members.Any(static member => member is { IsHost: true, IsMe: true });
        Head.Title = hill.Name;
        Head.Note = Caption.Get(
            "Raid_roomNote", room, $"{hill.Level}", $"{hill.Cost}", $"{hill.PointsFor(isHost)}");
        for (int i = 0; i < teammateList.Length; i++)
            teammateList[i].Setup(i < members.Count ? members[i] : null);
        int missing = RaidCard.MaxMember - members.Count;
        (EnterBtn.Enabled, EnterBtn.Invites) = (isHost, isHost && missing == 0);
        // Free places keep nobody: the host can take neighbours along.
        EnterBtn.Text = Caption.Get(isHost ? "Raid_start" : "Raid_hostStarts");
        KickBtn.SetShown(isHost);
        (EnterBtn.Width, EnterBtn.Position) = isHost ? (456, new Vector2(122, Tabbed.FootLine)) : (702, new Vector2(0, Tabbed.FootLine));
        ShowChosen();
        for (int i = 0; i < totalBuff.Length; i++)
            totalBuff[i].Value = $"{members.Count(member => member.Helpers.Contains(RaidHelpers.All[i]))}";
    }

    /// <param name="posts">The posts, with the newest first.</param>
    public void ShowTalk(IReadOnlyList<ChatPost> posts)
    {
        chatBoxPage.Posts = posts;
        ShowUnread();
    }

    public void ShowHelpers(IReadOnlyList<RaidBuffObject> onSale) => helpersOnSale.Records = onSale;

    /// <summary>Switches the view beside the seats: 0 for the chat, 1 for the helpers.</summary>
    public void OpenView(int view)
    {
        views.Current = view;
        chatBoxPage.SetShown(view == 0);
        purchasePage.SetShown(view == 1);
        ShowUnread();
    }

    /// <summary>Counts on the chat's tab what is said while the helpers cover it.</summary>
    private void ShowUnread()
    {
        if (views.Current == 0)
            seen = said;
        views.SetNews(0, said - seen);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        int pause = (int)Math.Ceiling(Math.Max(0, saidAt + TalkPause - Clock.RealTime));
        if (pause != shownPause)
            chatBoxPage.ShowPause(shownPause = pause);
    }

    private IEnumerator FollowHelpers()
    {
        yield return ClientData.Raids.UpdatingRaidBuffList();
        while (true)
        {
            yield return Wait.RealSeconds(HelpersEvery);
            ShowMembers();
        }
    }

    private void UpdateRaid()
    {
        ShowMembers();
        if (room is null)
            return;
        said = room.Heard;
        ShowTalk(room.Posts);
    }

    private void ShowMembers()
    {
        if (room is not { Hill: { } hill })
            return;
        Show(hill, room.Number, room.Members);
        if (room.IsReturning)
            (Head.Note, EnterBtn.Enabled) = (Caption.Get("Raid_comingBack"), false);
    }

    /// <summary>Closes the page because the player is no longer in the room.</summary>
    /// <param name="reason">Why, in words; "" when the battle begins.</param>
    private void Leave(string reason)
    {
        room = null;
        if (UIFrameManager.GetPage<SelectListPage>() is { } choice && choice.URL == UnitChoice && choice.IsShown())
            choice.Close();
        Close();
        if (reason != "")
            Message.Tell(Caption.Get("Raid_title"), reason);
    }

    private void SendChatMsg()
    {
        ButtonSFX.Ok();
        string words = chatBoxPage.Words.Trim();
        if (words == "" || words == lastChatMsg)
        {
            Message.Tell(Caption.Get("Warning"), Caption.Get(words == "" ? "SnsErr_WordCountMin" : "SnsErr_SameContent"));
            return;
        }
        if (room is null || Clock.RealTime - saidAt < TalkPause)
            return;
        (lastChatMsg, saidAt, chatBoxPage.Words) = (words, Clock.RealTime, "");
        StartRoutine(room.Say(words));
    }

    private void TellHelper()
    {
        if (room is not null)
            StartRoutine(room.TellHelper());
    }

    private void KickOutTeammate()
    {
        if (room?.Members.FirstOrDefault(member => member.Player.UID == ActiveSelectKick) is { } unwanted)
            StartRoutine(room.AskToLeave(unwanted));
    }

    private void EnterIntoStage()
    {
        ButtonSFX.Open();
        if (room is { } meeting)
            meeting.AskToStart(withNeighbours => StartOnce("start", meeting.Start(withNeighbours)));
    }

    /// <summary>Opens the choice of a unit on the player's own seat. Only the host can select others, to ask them to leave.</summary>
    private void SelectTarget(RaidAllyCard target)
    {
        if (target.Member is { IsMe: true } me)
            ChooseUnit(target, me);
        if (target.Member is not { IsMe: false } other || !KickBtn.IsShown())
            return;
        ButtonSFX.Switch();
        ActiveSelectKick = other.Player.UID;
        ShowChosen();
    }

    private void ShowChosen()
    {
        foreach (RaidAllyCard card in teammateList)
            card.IsChosen = IsSelected(card);
        KickBtn.Enabled = Array.Exists(teammateList, IsSelected);
    }

    private bool IsSelected(RaidAllyCard card) =>
        card.Member is { IsMe: false } member && member.Player.UID == ActiveSelectKick;

    private void ChooseUnit(RaidAllyCard place, RaidMember me) => SelectListPage.Open(new(UnitChoice, "Raid_whoGoes")
    {
        Current = ShownUnit.Own(me.Player.Leader.id),
        IsPlace = true,
        IsListed = who => who.Id != me.Player.Leader.id,
        Refusal = static who => Purposes.WhyNot(who, Duty.Away),
        Act = new("Raid_takeAlong", (chosen, leave) =>
        {
            place.Setup(me with { Player = me.Player with { Leader = chosen[0].Unit! } });
            if (room is not null)
                StartRoutine(room.Use(chosen[0].Id));
            leave();
        }, "AccountArrowLeft"),
    });
}
