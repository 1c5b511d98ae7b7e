using System.Globalization;
using Vellmarch.Battle.Rules;
using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Tells in a few lines what a skill would do to somebody.</summary>
public static class Forecast
{
    private const int PerMille = 1000, MostInFull = 10000;

    /// <param name="rules">The rules of the battle.</param>
    /// <param name="unit">Who would act.</param>
    /// <param name="from">Where from.</param>
    /// <param name="other">Whom it would reach.</param>
    /// <param name="skill">With what.</param>
    /// <param name="info">A record to use.</param>
    public static string Of(BattleLogic rules, Unit unit, Point from, Unit other, Skill skill, BattleInfo info)
    {
        if (skill.IsSwitchSkill)
            return Caption.GetOr($"SwitchSkillTypeDesc_{(int)skill.affectType[0]}", Caption.Get("SwitchSkillTypeDesc_Unknown"));
        int value = rules.ProbeResultValue(unit, from, other, other.gridPos, 1, skill, false, info);
        string number = value > MostInFull ? $"{value / 1000}K" : value.ToString(CultureInfo.InvariantCulture);
        if (info.Result == BattleInfo.BattleResult.Heal)
            return Caption.Get("unit_panel_heal", number);
        if (!info.isDealingDamage)
            return "";
        int evasion = Math.Clamp((PerMille - rules.ProbeEvasion(unit, other, skill)) / 10, 0, 100);
        int critical = rules.ProbeCriticalRate(unit, other, skill, info);
        IEnumerable<string> lines =
        [
            Advantage("element", info.ElementResult), Advantage("terrain", info.TerrainResult), Advantage("class", info.ClassesResult),
            Caption.Get("unit_panel_damage", number), Caption.Get("unit_panel_evasion", $"{evasion}"), Caption.Get("unit_panel_critical", $"{critical}"),
        ];
        return string.Join("\n", lines.Where(static line => line != ""));
    }

    private static string Advantage(string what, Relation relation) => relation switch
    {
        Relation.Overcome => $"[FFFF33]{Caption.Get($"unit_panel_{what}_1")}[-]",
        Relation.Vulner => $"[FF3333]{Caption.Get($"unit_panel_{what}_2")}[-]",
        _ => "",
    };
}
