using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>Units that no account holds: what somebody would be whom the player does not have, or does not have yet.</summary>
public static class MadeUpUnit
{
    private const int Free = -1;

    extension(UnitDataObject kind)
    {
        /// <summary>A unit of this kind with nothing but what all of them have; null for a level or limit that there is not.</summary>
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

        /// <summary>The same at the highest level that its limit breaks allow.</summary>
        public UnitObject? MakeUpAtBest(int limit, ExperienceTable experience) => kind.MakeUp(kind.GetMaxLv(limit), limit, experience);

        /// <summary>What all of this kind can do at a place; -1 where that is free.</summary>
        public int FixedSkill(int place) => place < kind.fixedSkill?.Length ? kind.fixedSkill[place] : Free;
    }
}
