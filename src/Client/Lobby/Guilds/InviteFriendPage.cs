using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Chooses a friend to invite to the guild.</summary>
public sealed class InviteFriendPage : CloseUpPage
{
    private PlayerChooser friends = null!;
    private PlayerSheet sheet = null!;
    private EnamelButton invite = null!;
    private Action<PlayerInfo>? chosen;

    public override string URL => "/invitefriend/";

    /// <param name="chosen">Called with the friend; the page closes by itself.</param>
    public static void Open(Action<PlayerInfo> chosen)
    {
        UIFrameManager.Open<InviteFriendPage>();
        UIFrameManager.GetPage<InviteFriendPage>()?.chosen = chosen;
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        Show([]);
        Reload();
    }

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Setting_friends";
        Children.Add(friends = new PlayerChooser(Frame, static player => player.Guild) { Changed = ShowChoice });
        friends.Head.Offer(order: false, filter: false);
        friends.List.Empty.Caption = "Setting_noFriends";
        friends.AddFoot(76, invite = new GoldButton
        {
            Name = "invite this one", Caption = "Team_invite", Icon = "DoorOpen", Width = 260, Height = 54, Clicked = Choose,
        });
        Children.Add(sheet = new PlayerSheet(Frame) { Changed = Reload });
    }

    private void Reload() => StartRoutine("list", Load());

    private IEnumerator Load()
    {
        yield return AccountRefresh.ForFriends();
        yield return OtherPlayers.Fetch(ClientData.instance.userData?.friends ?? [], Show);
    }

    /// <summary>Lists the friends who have no guild yet.</summary>
    private void Show(List<PlayerInfo> all)
    {
        friends.Records = all.FindAll(static friend => string.IsNullOrEmpty(friend.Profile.guildName));
        friends.Choose(friends.Records.Take(1));
    }

    private void ShowChoice()
    {
        sheet.Show(friends.Current);
        int needed = ClientData.GetGuildSetting()?.Restricts?.enableLevel ?? 0;
        bool isGrown = friends.Current?.Level >= needed;
        invite.Enabled = friends.Current is not null && isGrown;
        invite.Text = isGrown || friends.Current is null ? Caption.Get("Team_invite") : Caption.Get("Guild_inviteLevel", $"{needed}");
    }

    private void Choose()
    {
        if (friends.Current is not { } friend)
            return;
        Close();
        chosen?.Invoke(friend);
    }
}
