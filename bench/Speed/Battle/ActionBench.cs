using BenchmarkDotNet.Attributes;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;

namespace Vellmarch.Bench.Battle;

/// <summary>
/// One resolved action must stay under 20 microseconds and a preview under 10, both without allocations: the computer player
/// previews thousands of them in a turn.
/// </summary>
[MemoryDiagnoser]
[ShortRunJob]
public class ActionBench
{
    private readonly BattleInfo info = new();
    private TestBattle battle = null!;
    private Unit attacker = null!;
    private Unit target = null!;

    /// <summary>An attack, an area spell, a heal, and an attack that leaves buffs on both units.</summary>
    [Params(1, 22, 10, 75)]
    public int Skill { get; set; }

    [GlobalSetup]
    public void Place()
    {
        battle = new TestBattle();
        battle.Rules.Dice = new Dice(1);
        for (int i = 0; i < 16; i++)
            Prepare(battle.Add(team: i % 2 * 3, x: i % 8, y: i / 8));
        (attacker, target) = (battle.Units[0], battle.Units[15]);
    }

    [Benchmark]
    public int Resolve() => battle.Rules.GetResult(attacker, target, 1, Row, info: info).Damage;

    [Benchmark]
    public int Preview() =>
        battle.Rules.ProbeResultValue(attacker, attacker.gridPos, target, target.gridPos, 1, Row, true, info);

    private Skill Row => battle.Data.Tables.GetSkill(Skill)!;

    private void Prepare(Unit unit)
    {
        unit.passiveSkills = battle.Data.Tables.GetPassive(26)!;
        (unit.attack, unit.defence, unit.magicPower, unit.hitRate) = (600, 300, 400, 250);
        (unit.dodge, unit.criticalHit, unit.block, unit.counterAtk) = (150, 120, 60, 300);
        unit.Skills.Add(new EquipSkill(battle.Data.Tables.GetSkill(1)!));
        foreach (int buff in new[] { 1, 3, 5, 9, 25, 13, 18 })
            unit.ApplyBuff(null, buff, 0, Unit.AddBuffType.Normal);
    }
}
