using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Makes small data rows for tests.</summary>
internal static class Make
{
    public static PassiveSkill.Effect Effect(
        Faction faction,
        TriggerTime timing,
        PassiveSkill.Type type,
        TypeEffect rate = TypeEffect.Increase,
        Action<PassiveSkill.Effect>? with = null)
    {
        PassiveSkill.Effect effect = new() { faction = faction, timing = timing, effectType = type, effectRate = rate };
        with?.Invoke(effect);
        return effect;
    }

    public static PassiveSkill.Effect Special(PassiveSkill.Special kind, Action<PassiveSkill.Effect>? with = null) =>
        Effect(Faction.Player, TriggerTime.InBattle, PassiveSkill.Type.Special, TypeEffect.Increase, effect =>
        {
            effect.param = [(int)kind];
            with?.Invoke(effect);
        });

    public static BattleTables Tables(
        Buff[]? buffs = null, SkillDataObject[]? skills = null, PassiveSkill[]? passives = null, PlaceZoneBuff[]? zones = null) =>
        new(skills ?? [], passives ?? [], buffs ?? [], zones ?? []);

    /// <summary>A plain attack of 100 % that always hits.</summary>
    public static Skill Blow(Action<SkillDataObject>? with = null)
    {
        SkillDataObject row = new()
        {
            id = 700,
            type = Skill.Type.BattleTech,
            power = 1000,
            range = 1,
            occurrence = 1000,
            usage = Skill.Usage.Enemy | Skill.Usage.Damage,
        };
        with?.Invoke(row);
        return new Skill(row);
    }
}
