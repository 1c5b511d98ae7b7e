namespace Vellmarch.Shared.Tables.Battle;

/// <summary>The tables of skills, passive skills, buffs and zones, each row found by its id. Nothing changes after loading.</summary>
public sealed partial class BattleTables
{
    // The ids of the three fixed skills when no row has their name.
    private const int UsualCounterSkill = 38;
    private const int UsualComboSkill = 53;
    private const int UsualComboShootSkill = 62;

    private readonly Dictionary<int, Skill> skills = [];
    private readonly Dictionary<int, PassiveSkill> passives = [];
    private readonly Dictionary<int, Buff> buffs = [];
    private readonly PlaceZoneBuff[] zones;

    /// <param name="skills">Rows of Skill.txt.</param>
    /// <param name="passives">Rows of PassiveSkill.txt.</param>
    /// <param name="buffs">Rows of Buff.txt.</param>
    /// <param name="zones">Rows of ZoneBuff.txt; the first is zone 1, whatever its id says.</param>
    /// <param name="levels">Rows of SkillLevelInfo.txt.</param>
    /// <param name="caption">Returns the displayed names, by caption key.</param>
    /// <param name="warn">Receives messages about faulty rows; the battle goes on without them.</param>
    public BattleTables(
        IEnumerable<SkillDataObject> skills,
        IEnumerable<PassiveSkill> passives,
        IEnumerable<Buff> buffs,
        IEnumerable<PlaceZoneBuff> zones,
        IReadOnlyList<SkillLevelInfoObj>? levels = null,
        Func<string, string>? caption = null,
        Action<string>? warn = null)
    {
        this.zones = [new PlaceZoneBuff(), .. zones];
        AddSkills(skills, levels, caption, warn);

        foreach (PassiveSkill passive in passives)
        {
            passive.name = passive.id == 0 ? passive.IDName : caption?.Invoke("P_Skill_" + passive.id) ?? passive.IDName;
            if (caption?.Invoke("P_Skill_Info_Desc_" + passive.id) is { Length: > 0 } details)
                passive.DetailedList = details.Split(';');
            if (!this.passives.TryAdd(passive.id, passive))
                warn?.Invoke($"passive skill {passive.id} stands twice in its table; the first row counts");
        }
        Buffs = [.. buffs];
        foreach (Buff buff in Buffs)
            this.buffs.TryAdd(buff.id, buff);
    }

    /// <summary>All skills in the order of the file.</summary>
    public IReadOnlyList<Skill> Skills { get; private set; } = [];

    public IReadOnlyCollection<PassiveSkill> Passives => passives.Values;

    /// <summary>All buffs in the order of the file.</summary>
    public IReadOnlyList<Buff> Buffs { get; }

    /// <summary>The usual counter skill, unless a passive skill names another.</summary>
    public int CounterSkillIndex { get; private set; } = UsualCounterSkill;

    /// <summary>The skill of an ally who joins in an attack.</summary>
    public int ComboSkillIndex { get; private set; } = UsualComboSkill;

    /// <summary>The skill of an ally who joins in from afar.</summary>
    public int ComboShootSkillIndex { get; private set; } = UsualComboShootSkill;

    public Skill? GetSkill(int id) => skills.GetValueOrDefault(id);

    public PassiveSkill? GetPassive(int id) => passives.GetValueOrDefault(id);

    public Buff? GetBuff(int id) => buffs.GetValueOrDefault(id);

    /// <summary>A zone by its number in the file, from 1; 0 is an empty one.</summary>
    public PlaceZoneBuff? GetPlaceZoneBuff(int id) => id >= 0 && id < zones.Length ? zones[id] : null;

    private void AddSkills(
        IEnumerable<SkillDataObject> rows,
        IReadOnlyList<SkillLevelInfoObj>? levels,
        Func<string, string>? caption,
        Action<string>? warn)
    {
        List<Skill> all = [];
        foreach (SkillDataObject row in rows)
        {
            // These three are identified by name, and their index in the file serves as their id.
            if (row.name == "Counter Attack")
                CounterSkillIndex = all.Count;
            else if (row.name == "Combo Attack")
                ComboSkillIndex = all.Count;
            else if (row.name == "Support Shot")
                ComboShootSkillIndex = all.Count;

            if (row.propertyAddType != Skill.PropertyAdditionType.None && row.refProperty.Length > row.propertyRatio.Length)
                warn?.Invoke($"this skill ({row.id})ref property count is not match with property ratio");

            PlaceZoneBuff? zone = row is { type: Skill.Type.BuffZone, buffIDs: [var zoneId and not 0, ..] }
                ? GetPlaceZoneBuff(zoneId) : null;
            Skill skill = new(row, zone, levels);
            if (caption is not null)
                skill.Name = caption("Skill_" + skill.id);
            all.Add(skill);
            skills.TryAdd(skill.id, skill);
        }
        Skills = all;
    }
}
