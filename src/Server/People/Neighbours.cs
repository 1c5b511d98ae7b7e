using System.IO.Hashing;
using System.Text;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Files;
using Vellmarch.Server.Players;
using Vellmarch.Server.Titles;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.People;

/// <summary>The people whom the server plays. They have accounts like everybody else, only that nobody can log in to them.</summary>
public static class Neighbours
{
    /// <summary>Under which the record of all of them is stored.</summary>
    private const string Everybody = "people";

    /// <summary>In seconds.</summary>
    private const int LongestAbsence = 3 * 24 * 3600;

    /// <summary>What is known of the people as a whole.</summary>
    public sealed class Village
    {
        /// <summary>The row from which each account was made.</summary>
        public Dictionary<string, string> made = [];

        /// <summary>The last hour in which they did something.</summary>
        public long hour;
    }

    public static List<Person> All(Tables tables) => tables.OwnRows<Person>("People.json");

    public static Person? Find(Tables tables, string? uid) => All(tables).Find(person => person.uid == uid);

    /// <summary>The people who are not a player's friends, those first whose level is nearest.</summary>
    public static IEnumerable<Person> Strangers(Call call) => All(call.Tables)
        .Where(person => call.Player.Account.friends?.Contains(person.uid) != true).OrderBy(person => Math.Abs(person.level - call.Player.Level));

    /// <summary>Dice that fall alike whenever the same is asked.</summary>
    internal static Random Dice(string what) => new(unchecked((int)Crc32.HashToUInt32(Encoding.UTF8.GetBytes(what))));

    /// <summary>With the first call of an hour the people do what they have to do in it.</summary>
    public static void Live(Call call)
    {
        Village village = call.Work.Get<Village>(Everybody);
        long hour = call.Now.Seconds / 3600;
        if (village.hour == hour)
            return;
        village.hour = hour;
        Random dice = Dice($"{hour}");
        foreach (Person person in All(call.Tables))
        {
            string row = Json.Write(person);
            if (village.made.GetValueOrDefault(person.uid) != row)
            {
                Settle(call, person);
                call.FindPlayer(person.uid)!.Account.lastAPUpdate = call.Now.Seconds - dice.Next(LongestAbsence);
            }
            village.made[person.uid] = row;
            // A third of them look in.
            if (dice.Next(3) == 0)
                call.FindPlayer(person.uid)!.Account.lastAPUpdate = call.Now.Seconds - dice.Next(3600);
        }
    }

    /// <summary>Makes the account of somebody who is new or has changed. Friends and victories stay.</summary>
    private static void Settle(Call call, Person person)
    {
        List<string>? friends = call.FindPlayer(person.uid)?.Account.friends;
        int leader = person.gender == 0 ? Player.FemaleUnit : Player.MaleUnit;
        Player player = Player.Make(call, person.uid, person.uid, new Starter(), [leader, .. person.units ?? []]);
        (player.Account.friends, player.Account.friendCap) = (friends ?? [], int.MaxValue);
        foreach (UnitObject unit in player.Units)
            player.Raise(unit, person.level);
        player.Account.supportFriendUnit = player.Units[^1].id;
        player.Account.titleID = person.title;
        call.Work.Get<TitleBook>(person.uid).received = person.title < 0 ? [] : [person.title];
        List<UserProfileBackgroundObject> places = call.Tables.Rows<UserProfileBackgroundObject>("UserProfileBackground.json");
        string words = $"Person_{person.uid}", intro = call.Tables.Caption(words);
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
            profileIntro = intro == words ? "" : intro,
            supportFriendUnit = player.Account.supportFriendUnit,
            displayUnit = leader,
            profileBackground = places.Count == 0 ? 0 : places[Dice(person.uid).Next(places.Count)].id,
        });
        player.DescribeAvatar();
        player.DescribeCompany();
        PvPStanding standing = call.Work.Get<PvPStanding>(person.uid);
        standing.totalLevel = GetPVPList.TeamLevel(player);
        standing.score = Math.Max(standing.score, standing.totalLevel);
    }
}
