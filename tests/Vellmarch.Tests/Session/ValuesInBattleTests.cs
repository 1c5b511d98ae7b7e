using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Session;

/// <summary>What pages show of a companion is what a battle begins with, for those who attack and for those who defend.</summary>
public sealed class ValuesInBattleTests : DataTest
{
    private const int Weapon = 114, Stroke = 1;

    /// <summary>The values on a companion's page.</summary>
    private static readonly Property[] Shown = [.. Abilities.Basic.Concat(Abilities.InBattle).Select(static one => one.Value)];

    private readonly TableData tables = new(Path.Combine(ShippedFolders.Content, "StaticData"));

    [Fact]
    public void Pages_show_the_values_of_attackers_and_defenders()
    {
        FileManager.BuiltInText = new ContentFolder(ShippedFolders.Content).Read;
        UnitDataObject[] kinds = [.. tables.Units.Where(static kind => kind.id < 3000)];
        UserDataObject account = Data.UserData = WithEverything(kinds);
        UserDataObject friend = Json.Copy(account);
        (friend.UID, friend.skillObjs) = ("friend", [new SkillObject { id = Stroke, exp = 50_000 }]);
        ClientData.Players.friendUserDataCache = [friend];
        for (int i = 0; i < kinds.Length; i++)
        {
            (int front, int behind) = (kinds[i].id, kinds[(i + 7) % kinds.Length].id);
            account.arenaPVPTeam = new() { ["t0"] = [front] };
            account.arenaPVPSubTeam = new() { ["s0"] = [behind, -1, -1, -1, -1] };
            string shown = Write((ShownUnit.Own(front)! with { Teams = TeamKind.Arena }).InBattle);
            Assert.Equal(shown, Write(Fight(account, front, behind, isDefending: false).GetProperty));
            Assert.Equal(shown, Write(Fight(account, front, behind, isDefending: true).GetProperty));

            Assert.Equal(
                Write(Fight(account, front, TeamArrangement.Nobody, isDefending: false).GetProperty),
                Write(ShownUnit.Of("friend", front)!.InBattle));
        }

        Assert.Equal(1, ShownUnit.Own(kinds[0].id)!.LevelOf(Stroke));
        Assert.InRange(ShownUnit.Of("friend", kinds[0].id)!.LevelOf(Stroke), 2, 99);

        string Write(Func<Property, int> value) => string.Join(", ", Shown.Select(one => $"{one} {value(one)}"));
    }

    /// <summary>The account of a player who has done all that can be done for a companion.</summary>
    private UserDataObject WithEverything(UnitDataObject[] kinds) => new()
    {
        UID = "me", talentList = [.. kinds.Select(Devotion)],
        sympathy = [.. Shown.Select(static value => new SympathyStatus { property = value, value = 40 })],
        equipments = kinds.ToDictionary(static kind => $"{kind.id}", static kind => new List<WeaponObject>
        {
            new() { uuid = "old", id = Weapon, lv = 1 }, new() { uuid = $"w{kind.id}", id = Weapon, lv = 50, reform = [0, 1, 2] },
        }),
        units =
        [
            .. kinds.Select(static kind => new UnitObject
            {
                id = kind.id, exp = 400_000, weapon = $"w{kind.id}",
                musicNote = [.. Enum.GetValues<TemperamentType>().Select(static note => new musicNote { id = note, amount = 30 })],
            }),
        ],
    };

    private Talent Devotion(UnitDataObject kind) => new()
    {
        unitName = kind.name!, devotionPoint = 9999,
        talent = [new TalentInfo { id = 1, abilityType = Property.Attack }, new TalentInfo { id = 3, abilityType = Property.Attack }],
    };

    private Unit Fight(UserDataObject account, int front, int behind, bool isDefending)
    {
        QuestObject field = new()
        {
            width = 1, height = 1, map = [1], enemyAccount = account,
            allies = isDefending ? [] : [new UnitSlot { id = UnitSlot.TeamMember }],
            enemys = isDefending ? [new UnitSlot { id = front, defender = new UnitSlot { id = behind } }] : [],
        };
        StageParty party = new() { account = account, team = [front], subTeam = [behind], leavesOut = StageParts.StartPassives };
        StageBattle battle = StageBattle.Begin(tables, field, StageSetUp.Make(tables, field, party), out _);
        return Assert.Single(battle.Units);
    }
}
