using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The room where four players wait for a raid: their seats, and beside them the chat or the helpers.</summary>
public sealed partial class RaidWaitingPage : CloseUpPage
{
    public override string URL => "/raidwaitingpage/";

    /// <param name="room">The number of the room.</param>
    /// <param name="members">The members in the order of their arrival.</param>
    public void Show(RaidHill hill, string room, IReadOnlyList<RaidMember> members)
    {
        Head.Title = hill.Name;
        Head.Note = Caption.Get("Raid_roomNote", room, $"{hill.Level}", $"{hill.Quest.cost}", $"{hill.Points}");
        for (int i = 0; i < teammateList.Length; i++)
            teammateList[i].Setup(i < members.Count ? members[i] : null);
        bool isHost = members.Any(static member => member is { IsHost: true, IsMe: true });
        int missing = RaidCard.MaxMember - members.Count;
        EnterBtn.Enabled = EnterBtn.Invites = isHost && missing == 0;
        EnterBtn.Text = missing > 0 ? Caption.Get("Raid_missing", $"{missing}") : Caption.Get(isHost ? "Raid_start" : "Raid_hostStarts");
        KickBtn.SetShown(isHost);
        KickBtn.Enabled = false;
        for (int i = 0; i < totalBuff.Length; i++)
            totalBuff[i].Value = $"{members.Count(member => member.Helpers.Contains(RaidHelpers.All[i]))}";
    }

    /// <param name="posts">The posts, with the newest first.</param>
    public void ShowTalk(IReadOnlyList<ChatPost> posts) => chatBoxPage.Posts = posts;

    public void ShowHelpers(IReadOnlyList<RaidBuffObject> onSale) => helpersOnSale.Records = onSale;

    /// <summary>Switches the view beside the seats: 0 for the chat, 1 for the helpers.</summary>
    public void OpenView(int view)
    {
        views.Current = view;
        chatBoxPage.SetShown(view == 0);
        purchasePage.SetShown(view == 1);
    }

    /// <summary>Opens the choice of a unit on the player's own seat. Only the host can select others, to ask them to leave.</summary>
    private void SelectTarget(RaidAllyCard target)
    {
        if (target.Member is { IsMe: true } me)
            ChooseUnit(target, me);
        if (target.Member is not { IsMe: false } || !KickBtn.IsShown())
            return;
        ButtonSFX.Switch();
        KickBtn.Enabled = true;
        foreach (RaidAllyCard card in teammateList)
            card.IsChosen = card == target;
    }

    private static void ChooseUnit(RaidAllyCard place, RaidMember me) => SelectListPage.Open(new("/raidunitpage/", "Raid_whoGoes")
    {
        Current = ShownUnit.Own(me.Player.Leader.id),
        IsPlace = true,
        IsListed = who => who.Id != me.Player.Leader.id,
        Act = new("Raid_takeAlong", (chosen, leave) =>
        {
            place.Setup(me with { Player = me.Player with { Leader = chosen[0].Unit! } });
            leave();
        }, "AccountArrowLeft"),
    });
}
