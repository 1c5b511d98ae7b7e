/*
 * Reads the shipped tables and collects in one sorted set, idle, the names of enumeration values
 * and settable properties that no row uses. Values handles enumerations, Keys handles properties,
 * and spoken battle events are compared by name straight from the dialog files. Only after these
 * steps is idle held against docs/decisions.md, where a name in backticks counts as a reason.
 * Names are stored without their type, so one reason covers equal names in several types.
 */
using System.Reflection;
using System.Text.Json.Serialization;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using World = Vellmarch.Tests.Battle.Rules.Content;

namespace Vellmarch.Tests.Content;

/// <summary>Whatever the rules can do has a place in the world, or docs/decisions.md names it and says why it has none.</summary>
public class RulesInUseTests
{
    private readonly SortedSet<string> idle = [];

    [Fact]
    public void Each_rule_has_a_row_or_a_reason()
    {
        SkillDataObject[] skills = World.Read<SkillDataObject>("Skill");
        Keys(skills);
        Values(skills.Select(static row => row.type));
        Values(skills.Select(static row => row.usage));
        Values(skills.Select(static row => row.pattern));

        PassiveSkill.Effect[] effects = [.. World.Read<PassiveSkill>("PassiveSkill").SelectMany(static row => row.property!)];
        Keys(effects);
        Values(effects.Select(static effect => effect.timing));
        Values(effects.Select(static effect => effect.effectType));
        // The numbers in param are read as PassiveSkill.Special only for effects of that type;
        // those of other effects must not count as uses.
        Values(effects.Where(static effect => effect.effectType == PassiveSkill.Type.Special)
            .SelectMany(static effect => effect.param!).Select(static kind => (PassiveSkill.Special)kind));
        Values(World.Read<Buff>("Buff").Select(static row => row.type));
        UnitDataObject[] units = World.Read<UnitDataObject>("Unit");
        Values(units.Select(static row => (BehaviourType)row.UnitType));
        // With names given, Keys looks at these properties alone and leaves the rest of the type
        // unchecked.
        Keys(units, nameof(UnitDataObject.border), nameof(UnitDataObject.extraTag));
        Keys(units.Select(static row => row.change).OfType<UnitChangeData>(),
            nameof(UnitChangeData.iconID), nameof(UnitChangeData.statusIconID));

        // Only files named by digits alone hold stages, so QuestInfo, a table of areas in the same
        // folder, is not read as one.
        QuestObject[] stages = [.. Directory.GetFiles(Path.Combine(World.Root, "content/StaticData/QuestData"))
            .Select(static file => Path.GetFileNameWithoutExtension(file)).Where(static name => name.All(char.IsAsciiDigit))
            .SelectMany(static name => World.Read<QuestObject>($"QuestData/{name}"))];
        Values(stages.SelectMany(static stage => stage.conditionTypes ?? []));
        Values(stages.SelectMany(static stage => stage.enemys ?? []).Select(static foe => (AIType)foe.aiType));
        Keys(stages, nameof(QuestObject.map_element), nameof(QuestObject.map_decors), nameof(QuestObject.replace_tiles),
            nameof(QuestObject.map_buffs), nameof(QuestObject.props));

        ExpeditionInfoObject[] errands = World.Read<ExpeditionInfoObject>("Expedition");
        Keys(errands);
        Keys(errands.Select(static errand => errand.teamCondition).OfType<TeamCondition>());
        Keys(World.Read<AchievementTitle>("Title").SelectMany(static title => title.conditionList));
        Keys(((string[])["Event", "Tut"]).SelectMany(static folder => Directory.GetFiles(Path.Combine(World.Root, "content", folder)))
            .SelectMany(static file => Json.Read<EventNode[]>(File.ReadAllText(file))!));

        // The keys of each dialog file are event names. What remains after removing them and none
        // is spoken by nobody.
        idle.UnionWith(Enum.GetNames<SpeakEvent>().Except([nameof(SpeakEvent.none), .. Directory.GetFiles(
            Path.Combine(World.Root, "content/BattleDialog")).SelectMany(static file =>
                Json.Read<Dictionary<string, string[]>>(File.ReadAllText(file))!.Keys)]));

        string reasons = File.ReadAllText(Path.Combine(World.Root, "docs/decisions.md"));
        // The backticks make the match exact: a reason for `FooBar` does not excuse Foo.
        string missing = string.Join(", ", idle.Where(name => !reasons.Contains($"`{name}`", StringComparison.Ordinal)));
        Assert.True(missing == "", $"No row uses these. Give them one, or name them in docs/decisions.md: {missing}");
    }

    /// <summary>Each value of an enumeration needs somebody who has it.</summary>
    private void Values<T>(IEnumerable<T> used) where T : struct, Enum
    {
        T[] rows = [.. used];
        // Negative values and those named Invalid or Max need no row.
        foreach (T value in Enum.GetValues<T>().Where(
            static value => Convert.ToInt32(value) >= 0 && $"{value}" is not ("Invalid" or "Max")))
        {
            // A row of a flags enumeration counts for each bit it holds: 3 uses both 1 and 2.
            // Other enumerations need an equal value.
            if (!Array.Exists(rows, row => typeof(T).IsDefined(typeof(FlagsAttribute)) ? row.HasFlag(value) : row.Equals(value)))
                idle.Add($"{value}");
        }
    }

    /// <summary>Each key needs a row that sets it.</summary>
    private void Keys<T>(IEnumerable<T> rows, params string[] only) where T : new()
    {
        T[] all = [.. rows];
        // A fresh object shows the defaults. A property counts as set only if some row differs
        // from them, so a number that is 0 by default and 0 in each row is idle, and so is one
        // that holds only null or empty arrays.
        T unset = new();
        foreach (PropertyInfo key in typeof(T).GetProperties().Where(key => key.SetMethod is { IsPublic: true }
            && !key.IsDefined(typeof(JsonIgnoreAttribute)) && (only.Length == 0 || only.Contains(key.Name))))
        {
            if (!Array.Exists(all, row => key.GetValue(row) is { } value and not Array { Length: 0 } && !value.Equals(key.GetValue(unset))))
                idle.Add(key.Name);
        }
    }
}
