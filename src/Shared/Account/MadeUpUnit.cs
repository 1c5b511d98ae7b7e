using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>Creates units that are in no account, to show what a unit would be like that the player does not have yet.</summary>
public static class MadeUpUnit
{
    extension(UnitDataObject kind)
    {
        /// <summary>A unit of this kind with only its fixed skills; null for an invalid level or limit.</summary>
        /// <param name="limit">Limit breaks.</param>
        public UnitObject? MakeUp(int level, int limit, ExperienceTable experience) => level < 1 || limit < 0 ? null : new UnitObject
        {
            id = kind.id,
            name = kind.name,
            lv = level,
            exp = experience.GetLevelExp(kind.curveExp, level),
            limit = limit,
            skill1 = kind.FixedSkill(0),
            skill2 = kind.FixedSkill(1),
            skill3 = kind.FixedSkill(2),
            userID = "",
            weapon = "",
        };

        /// <summary>A unit of this kind at the highest level that its limit breaks allow.</summary>
        public UnitObject? MakeUpAtBest(int limit, ExperienceTable experience) => kind.MakeUp(kind.GetMaxLv(limit), limit, experience);

        /// <summary>The fixed skill of this kind in a slot; <see cref="SkillSlots.Free"/> if it has none there.</summary>
        public int FixedSkill(int place) => place < kind.fixedSkill?.Length ? kind.fixedSkill[place] : SkillSlots.Free;
    }
}
