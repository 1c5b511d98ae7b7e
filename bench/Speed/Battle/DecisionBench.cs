using BenchmarkDotNet.Attributes;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Tests.Battle.Rules;

namespace Vellmarch.Bench.Battle;

/// <summary>
/// One decision of the computer among twenty units: it must stay under 5 milliseconds on 14 x 14 cells and under 50 on 30 x 30.
/// Each measured call decides for ten of them.
/// </summary>
[MemoryDiagnoser]
[ShortRunJob]
public class DecisionBench
{
    private AI computer = null!;
    private Unit[] units = null!;

    [Params(14, 30)]
    public int Side { get; set; }

    [Params(AIType.Aggresive, AIType.Driven, AIType.EscapeCombo, AIType.SkillBySkillType)]
    public AIType Manner { get; set; }

    [GlobalSetup]
    public void Place()
    {
        Random random = new(3);
        TableData data = new(Path.Combine(Content.Root, "content", "StaticData"));
        int[] kinds = [.. data.Units.Where(static kind => kind.id >= 2000 && kind.fixedSkill?.Length > 1).Select(static kind => kind.id)];
        StageSettingData settings = new() { randTableSeed = 1 };
        for (int i = 0; i < 20; i++)
        {
            settings.units.Add(new UnitSaveData
            {
                ID = kinds[i % kinds.Length], Lv = 30, HP = 300 + 20 * i, aiType = Manner,
                gridPos = new Point(random.Next(Side), random.Next(Side)),
                team = (int)(i % 2 == 0 ? GameState.Turn.Player : GameState.Turn.Enemy),
            });
        }
        QuestObject quest = new()
        {
            id = 1, width = Side, height = Side, map = Scatter(10, 2, 1), map_element = Scatter(12, 51, 0),
            conditionTypes = [Vellmarch.Shared.Tables.Battle.QuestConditionType.DefendVIP], conditions = [new() { list = [kinds[0]] }],
        };
        StageBattle battle = StageBattle.Begin(data, quest, settings, out _);
        computer = new AI(battle);
        units = [.. battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy)];

        int[] Scatter(int rare, int there, int elsewhere) =>
            [.. Enumerable.Range(0, Side * Side).Select(_ => random.Next(rare) == 0 ? there : elsewhere)];
    }

    [Benchmark(OperationsPerInvoke = 10)]
    public void Decide()
    {
        foreach (Unit unit in units)
            computer.Decide(unit);
    }
}
