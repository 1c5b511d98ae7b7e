using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>A skill in a unit's menu.</summary>
public sealed class EquipSkill(Skill skill, int num = EquipSkill.Unlimited, int lv = EquipSkill.Unlearned)
{
    /// <summary>For <see cref="Num"/>: never used up.</summary>
    public const int Unlimited = -2;

    /// <summary>For <see cref="Lv"/>: the player has no record of the skill.</summary>
    public const int Unlearned = -2;

    public Skill skill { get; } = skill;

    /// <summary>Uses left.</summary>
    public int Num { get; set; } = num;

    public int Lv { get; set; } = lv;

    /// <summary>Whether it is the skill that the unit has by nature, which costs items.</summary>
    public bool IsGift { get; init; }

    public bool IsAvailable => Num is >= 1 or Unlimited;

    /// <summary>The skill that takes effect when the user aims at a cell.</summary>
    public Skill GetAffectSkill(Unit user, Point target) => GetAffectSkill(user, user.gridPos, target);

    /// <summary>The skill that takes effect when the user aims at a cell from another one.</summary>
    public Skill GetAffectSkill(Unit user, Point from, Point target) => user.Rules.GetSwitchSkill(skill, user, from, target);
}
