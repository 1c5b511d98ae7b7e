using Vellmarch.Server.Accounts;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

/// <summary>The starting goods of new players; the table Server/Starter.json.</summary>
public sealed class Starter
{
    public int gold;
    public int gem;
    public int unitCap = 60;
    public int friendCap = 30;
    public int teamCap = 5;

    /// <summary>The chat room.</summary>
    public int room = 1;

    /// <summary>The look of the lobby.</summary>
    public int lobbyID;

    /// <summary>The story that greets new players in the lobby.</summary>
    public string story = "";

    public List<int> units = [];
    public List<ObjectContainer> items = [];
}

public sealed partial class Player
{
    /// <summary>Creates the account of a player who has just chosen a figure.</summary>
    public static Player Begin(Call call, int mainUnit)
    {
        Starter starter = call.Tables.Own<Starter>();
        Player player = Make(call, call.UID, AccountBook.PublicId(call.Work, call.UID), starter, [mainUnit, .. starter.units]);
        call.Own<LastVisit>().hasOwnCompanies = true;
        player.Form(TeamStore.Quests, TeamStore.Suppression, TeamStore.Legion);
        if (starter.story != "")
            player.Announce("cutscene", starter.story);
        if (call.Server.ArePlayersSeasoned)
            player.Season();
        return player;
    }

    internal static Player Make(Call call, string uid, string publicID, Starter starter, IEnumerable<int> units)
    {
        UserDataObject account = new()
        {
            UID = uid,
            publicID = publicID,
            createdAt = call.Now.Date.ToString("s"),
            gold = starter.gold,
            gem = starter.gem,
            respectPoint = 0,
            unitCap = starter.unitCap,
            friendCap = starter.friendCap,
            teamCap = starter.teamCap,
            room = starter.room,
            lobbyID = starter.lobbyID,
            units = [],
            unitsLibrary = [],
            items = Json.Copy(starter.items),
            skills = [],
            skillObjs = [],
            friends = [],
            playLogs = [],
            questProgress = [],
            questComplete = [],
            eventQueue = [],
            talentList = [],
            sympathy = [],
            corpsData = [],
            corpsOfLegion = [],
            questInhibitList = [],
            allyCoolDownSecs = [],
            suppressRewards = [],
            themesState = [new MyThemes { id = starter.lobbyID, endTime = "" }],
            lastAPUpdate = call.Now.Seconds,
        };
        call.Work.Put(uid, account);
        Player player = new(call.Work, call.Tables, call.Now, account);
        // A companion who has left the world must keep nobody from beginning.
        foreach (UnitDataObject kind in units.Select(call.Tables.Unit).OfType<UnitDataObject>())
        {
            player.AddUnit(kind.id);
            if (kind.weapon > 0 && call.Tables.Weapons.GetWeaponDesignData(kind.weapon) != null)
                player.ArmUnit(player.Unit(kind.id)!, kind.weapon);
        }
        account.eventQueue.Clear();
        player.ActionPoints = player.MostActionPoints;
        return player;
    }

    /// <summary>
    /// Forms the first company of some kinds, for players who have none there yet. It begins as the present one for quests. Those for the
    /// arena and the guild wait until the player first comes there, so that no question names a company that nobody has seen.
    /// </summary>
    public void Form(params IEnumerable<TeamStore> kinds)
    {
        foreach (TeamStore kind in kinds.Where(kind => (kind.Read(Account).Teams ?? []).Values.All(static team => team is null or [])))
        {
            List<int> first = CurrentTeam() is [_, ..] present ? present : [.. Units.Take(Places).Select(static unit => unit.id)];
            kind.Write(Account, new(
                new() { [kind.KeyOf(0)] = kind.Rules.Posts > 0 ? first[..1] : first },
                new() { [TeamStore.SupportKeyOf(0)] = [.. Enumerable.Repeat(TeamArrangement.Nobody, Places)] }, 0));
            kind.Links?.Invoke(Account).Refresh();
        }
    }
}
