using Vellmarch.Server.Arena;
using Vellmarch.Server.Files;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Players;
using Vellmarch.Server.Titles;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.People;

/// <summary>Players whom the server controls. They have normal accounts, but no login.</summary>
public static class Neighbours
{
    /// <summary>The key of their common record.</summary>
    private const string Everybody = "people";

    /// <summary>The longest time since their last login, in seconds.</summary>
    private const int LongestAbsence = 3 * 24 * 3600;

    /// <summary>
    /// How many friends a server-controlled player remembers, the latest ones. A few of them greet everybody who begins, and real players
    /// know their friends by their own lists.
    /// </summary>
    private const int MostFriends = 200;

    /// <summary>The common record of all server-controlled players.</summary>
    public sealed class Village
    {
        /// <summary>The table row from which each account was created.</summary>
        public Dictionary<string, string> made = [];

        /// <summary>The last hour in which they were active.</summary>
        public long hour;
    }

    public static List<Person> All(Tables tables) => tables.OwnRows<Person>();

    public static Person? Find(Tables tables, string? uid) => All(tables).Find(person => person.uid == uid);

    /// <summary>All whom the server has ever controlled. Those who have left the world still have their accounts.</summary>
    public static IEnumerable<string> Former(Call call) => call.Work.Get<Village>(Everybody).made.Keys;

    /// <summary>
    /// The server-controlled players whom a player meets: all but one of the same name, since every message would seem to be about the
    /// player. A friend stays one all the same, and guilds, which belong to many, take people of any name.
    /// </summary>
    public static IEnumerable<Person> Around(Call call) => All(call.Tables).Where(person => !IsNamesake(call, person));

    /// <summary>Whether a server-controlled player has the name that a real one has chosen.</summary>
    public static bool IsNamesake(Call call, Person? person) =>
        person is not null && string.Equals(person.name, call.Player.Avatar.name, StringComparison.OrdinalIgnoreCase);

    /// <summary>Server-controlled players who are not a player's friends, the nearest in level first.</summary>
    public static IEnumerable<Person> Strangers(Call call) => Around(call)
        .Where(person => call.Player.Account.friends?.Contains(person.uid) != true)
        .OrderBy(person => Math.Abs(person.level - call.Player.Level));

    /// <summary>
    /// Simulates the activity of server-controlled players, with the first call of each hour, and at once when the world has got new ones:
    /// others may meet them.
    /// </summary>
    public static void Live(Call call)
    {
        Village village = call.Work.Get<Village>(Everybody);
        long hour = call.Now.Seconds / 3600;
        if (village.hour == hour && All(call.Tables).TrueForAll(person => village.made.ContainsKey(person.uid)))
            return;
        village.hour = hour;
        Random dice = Draws.For($"{hour}");
        foreach (Person person in All(call.Tables))
        {
            string row = Json.Write(person);
            // One whose record could not be read begins anew.
            bool isNew = village.made.GetValueOrDefault(person.uid) != row || call.FindPlayer(person.uid) is null
                || !call.Work.Has<AvatarObject>(person.uid);
            if (isNew)
                MakeAccount(call, person);
            village.made[person.uid] = row;
            Player neighbour = call.FindPlayer(person.uid)!;
            UserDataObject account = neighbour.Account;
            // The world's words may have been changed or translated.
            neighbour.Avatar.profileIntro = IntroOf(call, person);
            GuildNeighbours.Introduce(call, neighbour);
            // While nobody plays, nothing happens here. Whoever comes back after long still finds people who were here lately.
            if (isNew || call.Now.Seconds - account.lastAPUpdate is < 0 or > LongestAbsence)
                account.lastAPUpdate = call.Now.Seconds - dice.Next(LongestAbsence);
            List<string> friends = account.friends!;
            friends.RemoveRange(0, Math.Max(0, friends.Count - MostFriends));
            PvPStanding.EnterNeighbour(call, person.uid);
            // A third of them log in.
            if (dice.Next(3) == 0)
                account.lastAPUpdate = call.Now.Seconds - dice.Next(3600);
        }
        GuildNeighbours.Live(call);
    }

    private static string IntroOf(Call call, Person person)
    {
        string key = $"Person_{person.uid}", words = call.Tables.Caption(key);
        return words == key ? "" : words;
    }

    /// <summary>Creates the account of a new or changed server-controlled player. Friends, victories and guild stay.</summary>
    private static void MakeAccount(Call call, Person person)
    {
        UserDataObject? former = call.FindPlayer(person.uid)?.Account;
        int leader = UnitDataObject.FigureOf(person.gender);
        Player player = Player.Make(call, person.uid, person.uid, new Starter(), [leader, .. person.units ?? []]);
        player.Form(TeamStore.Stores);
        (player.Account.friends, player.Account.friendCap) = (former?.friends ?? [], int.MaxValue);
        if (former != null)
            Membership.Keep(former, player.Account);
        foreach (UnitObject unit in player.Units)
            player.Raise(unit, person.level);
        player.Account.supportFriendUnit = player.Units[^1].id;
        player.Account.legionTeam = new() { ["t0"] = [.. player.Units.Skip(1).Take(2).Select(static unit => unit.id)] };
        player.Account.titleID = person.title;
        call.Work.Get<TitleBook>(person.uid).received = person.title < 0 ? [] : [person.title];
        List<UserProfileBackgroundObject> places = call.Tables.Rows<UserProfileBackgroundObject>();
        call.Work.Put(person.uid, new AvatarObject
        {
            UID = person.uid,
            name = person.name,
            gender = person.gender,
            hairID = person.hair,
            faceID = person.face,
            hairColorID = person.hairColor,
            eyesColorID = person.eyesColor,
            clothesID = person.clothes,
            skinColorID = person.skinColor,
            titleID = person.title,
            profileIntro = IntroOf(call, person),
            supportFriendUnit = player.Account.supportFriendUnit,
            displayUnit = leader,
            profileBackground = places.Count == 0 ? 0 : places[Draws.For(person.uid).Next(places.Count)].id,
        });
        player.DescribeAvatar();
        player.DescribeCompany();
        call.Work.Get<PvPStanding>(person.uid).totalLevel = PvPStanding.DefenceLevel(player);
    }
}
