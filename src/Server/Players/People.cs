using Vellmarch.Server.Arena;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Players;

/// <summary>
/// Somebody whom the server plays, so that nobody is ever alone: to befriend, to borrow from, to fight in the arena. A row of
/// the table Server/People.json.
/// </summary>
public sealed class Person
{
    public string uid = "";
    public string name = "";
    public int gender;
    public int level = 1;
    public List<int> units = [];
    public int hair;
    public int face;
    public int hairColor;
}

public sealed partial class Player
{
    /// <summary>Makes the accounts of the people who are not there yet.</summary>
    public static void SettlePeople(Call call)
    {
        foreach (Person person in call.Tables.OwnRows<Person>("People.json"))
        {
            if (call.Work.Find<AvatarObject>(person.uid) != null)
                continue;
            int mainUnit = person.gender == 0 ? FemaleUnit : MaleUnit;
            Player player = Make(call, person.uid, person.uid, new Starter(), [mainUnit, .. person.units]);
            foreach (UnitObject unit in player.Units)
                player.AddExperience(unit, call.Tables.UnitExperience.GetLevelExp(call.Tables.Unit(unit.id)!.curveExp, person.level));
            player.Account.supportFriendUnit = player.Units[^1].id;
            call.Work.Put(person.uid, new AvatarObject
            {
                UID = person.uid,
                name = person.name,
                gender = person.gender,
                hairID = person.hair,
                faceID = person.face,
                hairColorID = person.hairColor,
                titleID = -1,
                supportFriendUnit = player.Account.supportFriendUnit,
                displayUnit = mainUnit,
            });
            player.DescribeAvatar();
            int teamLevel = person.level * player.CurrentTeam().Count;
            call.Work.Put(person.uid, new PvPStanding { totalLevel = teamLevel, score = teamLevel });
        }
    }
}
