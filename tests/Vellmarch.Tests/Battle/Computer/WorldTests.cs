using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Tests.Battle.Computer;

/// <summary>The computer plays all sides of every stage of the world. A battle throws when an order is not allowed.</summary>
public class WorldTests
{
    private static readonly string Folder = Path.Combine(Rules.Content.Root, "content", "StaticData");
    private static readonly TableData Data = new(Folder);

    public static TheoryData<int> Areas =>
    [
        .. from file in Directory.GetFiles(Path.Combine(Folder, "QuestData"))
           let name = Path.GetFileNameWithoutExtension(file)
           where name.All(char.IsAsciiDigit)
           select int.Parse(name, CultureInfo.InvariantCulture),
    ];

    [Theory]
    [MemberData(nameof(Areas))]
    public void PlaysItsStagesToTheEnd(int area)
    {
        foreach (QuestObject quest in Data.ReadQuests(area))
        {
            StageBattle battle = Begin(area, quest);
            AI computer = new(battle);
            for (int decisions = 0; !battle.IsOver && battle.Ready.FirstOrDefault() is { } unit; decisions++)
            {
                Assert.True(decisions < 3000, $"{area}-{quest.id} never ends");
                foreach (StageCommand order in computer.Decide(unit))
                {
                    if (!battle.IsOver)
                        battle.Do(order);
                }
            }
        }
    }

    /// <summary>Choosing an order does not change the battle, and a battle resumed from a save is played in the same way.</summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(5, 6)]
    public void OnlyLooks(int area, int stage)
    {
        StageBattle battle = Begin(area, Data.ReadQuests(area).First(quest => quest.id == stage));
        AI computer = new(battle);
        for (int i = 0; i < 40 && !battle.IsOver; i++)
        {
            string before = Json.Write(battle.Save());
            foreach (Unit unit in battle.Units)
                computer.Decide(unit);
            Assert.Equal(before, Json.Write(battle.Save()));

            StageBattle again = StageBattle.Resume(Data, battle.quest, Json.Read<StageSaveData>(before)!);
            List<StageCommand> orders = computer.Decide(battle.Ready.First());
            Assert.Equal(orders, new AI(again).Decide(again.Ready.First()));
            foreach (StageCommand order in orders)
            {
                if (!battle.IsOver)
                    battle.Do(order);
            }
        }
    }

    private static StageBattle Begin(int area, QuestObject quest)
    {
        int[] team = [0, 2000, 2016, 2036, 2042];
        List<UnitObject> units = [.. team.Select(static id => new UnitObject { id = id, skill1 = -1, skill2 = -1, skill3 = -1 })];
        UserDataObject account = new() { UID = "U", units = units };
        StageSettingData settings = StageSetUp.Make(Data, quest, new StageParty
        {
            areaID = area, randTableSeed = 1, account = account, team = team,
        });
        foreach (UnitSaveData unit in settings.units.Where(static unit => unit.team == (int)GameState.Turn.Player))
            unit.Lv = quest.levels is [var level, ..] ? Math.Max(1, level) : 1;
        return StageBattle.Begin(Data, quest, settings, out _);
    }
}
