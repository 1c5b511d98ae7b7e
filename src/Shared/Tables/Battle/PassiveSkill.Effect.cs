using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class PassiveSkill
{
    /// <summary>
    /// One effect of a passive skill. The lists select what it applies to: a list matches a value that it contains, or any value when it
    /// contains -1. A missing list matches nothing.
    /// </summary>
    public sealed class Effect
    {
        private const int Any = -1;

        public int id { get; set; }

        /// <summary>Per mille; from 1000 on the effect is certain.</summary>
        public int occurrence { get; set; } = 1000;

        public int power { get; set; } = 100;

        /// <summary>The units it affects: the owner itself (Player), its allies (Neutral) or all others (Enemy).</summary>
        public Faction faction { get; set; } = Faction.Invalid;

        public TriggerTime timing { get; set; } = TriggerTime.Invalid;

        public Type effectType { get; set; } = Type.Invalid;

        public TypeEffect effectRate { get; set; } = TypeEffect.Invalid;

        public Element[]? factionElement { get; set; }

        public int[]? elementAmountCondition { get; set; }

        public int factionGender { get; set; }

        /// <summary>The gender is only checked when this is above 0.</summary>
        public int genderAmountCondition { get; set; }

        public int[]? factionRace { get; set; }

        public int[]? raceAmountCondition { get; set; }

        public int[]? factionClass { get; set; }

        public int[]? classAmountCondition { get; set; }

        public int[]? factionCluster { get; set; }

        public int[]? clusterAmountCondition { get; set; }

        public int[]? UnitId { get; set; }

        public Skill.Type[]? skillTypeList { get; set; }

        public int[]? skillIDList { get; set; }

        public Property[]? propList { get; set; }

        public Element[]? elemList { get; set; }

        /// <summary>Buffs, skills, a <see cref="Special"/> kind or a usage, by the type of the effect.</summary>
        public int[]? param { get; set; }

        /// <summary>A visual effect to show when this one works.</summary>
        public string? paramString { get; set; }

        public int cdTime { get; set; }

        public int moraleCost { get; set; } = 50;

        /// <summary>In percent.</summary>
        public float propertyMultiplier { get; set; } = 100;

        public int propertyAdder { get; set; }

        public GameMode availableMode { get; set; } = GameMode.All;

        /// <summary>Whether the effect may fail, so that previews leave it out.</summary>
        [JsonIgnore]
        public bool isProb => occurrence < 1000;

        [JsonIgnore]
        public float GetRatio => propertyMultiplier / 100;

        /// <summary>The parameters; null when there are none.</summary>
        [JsonIgnore]
        public int[]? getParam => param is { Length: > 0 } ? param : null;

        /// <summary>
        /// Whether the effect changes heals. The same number names a skill, so the tables write 260, which no skill has, and not 4.
        /// </summary>
        [JsonIgnore]
        public bool HealUsage => param is { Length: > 0 } && ((Skill.Usage)param[0] & Skill.Usage.Heal) != 0;

        public bool isAvailableMode(GameMode mode) => availableMode == GameMode.All || availableMode == mode;

        public bool isRightEffect(Faction ofFaction, TriggerTime at, Type ofType, TypeEffect rate) =>
            faction == ofFaction && timing == at && effectType == ofType && effectRate == rate;

        public int getTargetParam(int index) => param is not null && index >= 0 && index < param.Length ? param[index] : Any;

        public bool hasElement(Element element) => Lets(elemList, element, Element.All);

        public bool hasUnitProp(Property property) => Lets(propList, property, Property.All);

        public bool hasTargetID(int target) => Lets(param, target, Any);

        public bool hasFactionElement(Element element) => Lets(factionElement, element, Element.All);

        public bool hasFactionGender(int gender) => genderAmountCondition > 0 && gender == factionGender;

        public bool hasFactionClass(int unitClass) => Lets(factionClass, unitClass, Any);

        public bool hasFactionCluster(int cluster) => Lets(factionCluster, cluster, Any);

        public bool hasUnitID(int unit) => Lets(UnitId, unit, Any);

        /// <summary>Whether one of the races is listed; a unit without races never matches.</summary>
        public bool hasFactionRace(ReadOnlySpan<int> races)
        {
            foreach (int race in races)
            {
                if (Lets(factionRace, race, Any))
                    return true;
            }
            return false;
        }

        public bool hasSkillType(Skill skill) =>
            Lets(skillTypeList, skill.skillType, Skill.Type.All) || Lets(skillTypeList, skill.Group, Skill.Type.All);

        public bool hasSkillID(int skill) => Lets(skillIDList, skill, Any);

        /// <summary>
        /// Whether the effect names the skill by id, or by all of the given lists of elements and types. An effect without any of them
        /// matches no skill.
        /// </summary>
        public bool IsForSkill(Skill skill)
        {
            if (hasTargetID(skill.id))
                return true;
            bool anyType = skillTypeList is not { Length: > 0 };
            bool anyElement = elemList is not { Length: > 0 };
            return (!anyType || !anyElement)
                && (anyType || hasSkillType(skill))
                && (anyElement || hasElement(skill.Element));
        }

        private static bool Lets<T>(T[]? list, T value, T any)
            where T : struct
        {
            if (list is null)
                return false;
            foreach (T entry in list)
            {
                if (EqualityComparer<T>.Default.Equals(entry, value) || EqualityComparer<T>.Default.Equals(entry, any))
                    return true;
            }
            return false;
        }
    }
}
