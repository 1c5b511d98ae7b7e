using System.Collections;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Whom of the player's friends to ask along. A press looks at somebody, a second one or the gold button takes them along.</summary>
public sealed partial class SelectAllyPage : CloseUpPage
{
    /// <summary>Parts of other accounts that nobody looks at here.</summary>
    private static readonly string[] NotNeeded = ["PVP", "Stage", "Item", "Gold", "Gem", "Friends", "LotteryProbability", "Title"];

    private List<UserDataObject> accounts = [];
    private DeployPage? asker;

    public override string URL => "/selectally/";

    public void Open(DeployPage page)
    {
        asker = page;
        UIFrameManager.GoURL(URL);
        StartRoutine("friends", Load());
    }

    private IEnumerator Load()
    {
        List<string> ids = [.. ClientData.instance.userData?.friends ?? []];
        accounts = [];
        List<AvatarObject> figures = [];
        if (ids.Count > 0)
        {
            yield return ClientData.instance.FetchUserData(ids, found => accounts = found, null, NotNeeded, filterSkill: true);
            yield return ClientData.instance.FetchAvatar(ids, found => figures = found, null);
        }
        friends.Records = [.. accounts.Select(account => Describe(account, figures.Find(figure => figure.UID == account.UID))).OfType<PlayerInfo>()
            .OrderBy(static friend => friend.Rest != "").ThenByDescending(static friend => friend.Leader.GetLv())];
        friends.Choose(friends.Records.Take(1));
        Look();
    }

    /// <summary>A friend with the companion that they lend; without one, the leader of their company.</summary>
    private static PlayerInfo? Describe(UserDataObject account, AvatarObject? figure)
    {
        int leader = account.GetTeamList(UserDataObject.Selected, false)?.FirstOrDefault(-1) ?? -1;
        UnitObject? lent = account.units?.Find(unit => unit.id == figure?.supportFriendUnit) ?? account.units?.Find(unit => unit.id == leader);
        if (lent is null)
            return null;
        int rest = ClientData.instance.userData?.GetAllyCoolDownSec(account.UID ?? "") ?? 0;
        return new PlayerInfo(figure ?? new AvatarObject { UID = account.UID, name = account.publicID }, lent, Relation.Friend,
            Rest: rest > 0 ? Caption.Get("Ally_rests", Market.TimeLeft.Written(TimeSpan.FromSeconds(rest))) : "");
    }

    private void Take()
    {
        if (friends.Current is not { Rest: "" } friend)
            return;
        (ClientData.instance.allyUserCache, ClientData.instance.allyAvatarCache) = (accounts.Find(account => account.UID == friend.Profile.UID), friend.Profile);
        Close();
        asker?.SetAlly(friend);
    }

    private void Look()
    {
        ask.Enabled = friends.Current is { Rest: "" };
        if (friends.Current is not { } friend)
            return;
        UnitObject unit = friend.Leader;
        portrait.ShowLeader(friend);
        (owner.Text, unitName.Text, unitTitle.Text) = (friend.Name, Caption.Get("Ally_with", unit.GetLocalName()), Caption.GetUnitTitle(unit.id));
        int[] skills = unit.Kind?.fixedSkill ?? [];
        for (int i = 0; i < Skills; i++)
        {
            bool has = i < skills.Length;
            skillIcons[i].SetShown(has);
            skillIcons[i].ShowGoods("skill", has ? skills[i] : 0);
            (skillNames[i].Text, skillTexts[i].Text) = has ? (Caption.Get($"Skill_{skills[i]}"), Caption.Get($"Skill_Info_{skills[i]}")) : ("", "");
        }
    }
}
