using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Chooses an ally among the player's friends. One press shows a friend, a second one or the gold button chooses.</summary>
public sealed partial class SelectAllyPage : CloseUpPage
{
    private const int Hundred = 100;

    private List<PlayerInfo> lenders = [];
    private DeployPage? asker;
    private string asked = "";

    /// <summary>The chosen friend's companion at the level of the battle.</summary>
    private ShownUnit? fighting;

    /// <summary>Whether the friends of all tabs are listed, for a search.</summary>
    private bool hasAll;

    public override string URL => "/selectally/";

    /// <param name="friend">The friend who is already chosen; "" for none.</param>
    public void Open(DeployPage page, string friend)
    {
        (asker, asked) = (page, friend);
        friends.Head.Search.Value = "";
        friends.Choose();
        UIFrameManager.GoURL(URL);
        Reload();
    }

    public override void CatchUp() => Reload();

    private bool IsSearched => friends.Head.Search.Value.Trim() != "";

    private void Reload() => StartRoutine("friends", Load());

    private void LookEverywhere()
    {
        if (hundreds.IsShown() && hasAll != IsSearched)
            StartRoutine("friends", Fetch());
    }

    /// <summary>Lists the known friends at once, and all again if somebody has become one meanwhile.</summary>
    private IEnumerator Load()
    {
        string[] known = [.. ClientData.instance.userData?.friends ?? []];
        yield return Fetch();
        yield return AccountRefresh.ForFriends();
        if (!known.SequenceEqual(ClientData.instance.userData?.friends ?? []))
            yield return Fetch();
    }

    private IEnumerator Fetch()
    {
        int parts = ((ClientData.instance.userData?.friends?.Count ?? 0) + Hundred - 1) / Hundred;
        hundreds.SetDisableStartIdx(parts);
        hundreds.Count = parts;
        hundreds.SetShown(parts > 1);
        hasAll = IsSearched;
        yield return OtherPlayers.FetchFriends(hasAll ? -1 : Hundred, hundreds.GetTeamIdx, includeSkill: true);
        lenders = Lenders();
        Sort();
    }

    /// <summary>The friends as last fetched.</summary>
    internal static List<PlayerInfo> Lenders() => [.. (ClientData.Players.friendUserDataCache ?? []).Select(Describe).OfType<PlayerInfo>()];

    /// <summary>Describes a friend with the unit that is lent, or else the leader of the friend's team.</summary>
    private static PlayerInfo? Describe(UserDataObject account)
    {
        int rest = ClientData.instance.userData?.GetAllyCoolDownSec(account.UID ?? "") ?? 0;
        AvatarObject? figure = KnownPlayers.GetAvatarFromListWithUID(ClientData.Players.friendAvatarCache, account.UID);
        return OtherPlayers.Describe(account, figure, isLender: true) is { } friend
            ? friend with { Rest = rest > 0 ? Caption.Get("Ally_rests", Market.TimeLeft.Written(TimeSpan.FromSeconds(rest))) : "" }
            : null;
    }

    /// <summary>Sorts the friends; those who cannot help again yet come last.</summary>
    private void Sort()
    {
        string looked = friends.Current?.UID ?? asked;
        friends.Records = [.. PlayerOrder.Sort(lenders, order, ofUnits: true).OrderBy(static friend => friend.Rest != "")];
        friends.ChooseOrFirst(friend => friend.UID == looked);
    }

    private void Take()
    {
        if (friends.Current is not { Rest: "" } friend)
            return;
        Close();
        // Choosing the same friend again leaves them at home.
        asker?.SetAlly(friend.UID == asked ? null : friend);
    }

    /// <summary>A double click asks somebody along, and leaves nobody at home.</summary>
    private void TakeAlong()
    {
        if (friends.Current?.UID == asked)
            Close();
        else
            Take();
    }

    /// <summary>Opens the page of the companion whom the friend would lend.</summary>
    private void ShowDetails()
    {
        if (friends.Current?.Shown is { } who)
            UnitDetailPage.Open(who);
    }

    private void Look()
    {
        ask.Enabled = friends.Current is { Rest: "" };
        (ask.Caption, ask.Icon) = asked != "" && friends.Current?.UID == asked ? ("Ally_release", "HomeHeart") : ("Ally_ask", "HandHeart");
        about.SetShown(friends.Current is not null);
        if (friends.Current is not { } friend)
            return;
        UnitObject unit = friend.Leader;
        portrait.ShowLeader(friend);
        (owner.Text, unitName.Text, unitTitle.Text) =
            (friend.Name, Caption.Get("Ally_with", unit.GetLocalName(friend.Profile)), Caption.GetUnitTitle(unit.id));
        int best = asker?.MostLevelOfAlly ?? 0;
        bool isLowered = best > 0 && unit.GetLv() > best;
        lowered.Text = isLowered ? Caption.Get("Ally_lowered", $"{best}") : "";
        fighting = isLowered ? friend.Shown?.With(unit.GetLevelExp(best)) : friend.Shown;
        int[] skills = [.. friend.Shown?.Skills ?? []];
        for (int i = 0; i < Skills; i++)
        {
            bool has = i < skills.Length;
            skillIcons[i].SetShown(has);
            skillIcons[i].ShowGoods(Goods.Skill(has ? skills[i] : 0));
            (skillNames[i].Text, skillTexts[i].Text) = has
                ? (Caption.Get($"Skill_{skills[i]}"), Caption.Get($"Skill_Info_{skills[i]}")) : ("", "");
        }
    }
}
