using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The levels of owned skills, derived from their experience.</summary>
public static class OwnedSkills
{
    extension(SkillObject owned)
    {
        /// <summary>The experience at which a level begins.</summary>
        public int GetLevelExp(int lv) => ClientData.Tables.SkillExperience.GetLevelExp(owned.Column, lv);

        /// <summary>The level for an amount of experience.</summary>
        public int GetLevel(int r_exp) =>
            ClientData.Tables.SkillExperience.GetLevel(owned.Column, r_exp, Skill.GetSkill(owned.id)?.MaxLevel ?? 1);

        public int GetLv() => owned.GetLevel(owned.exp);

        /// <summary>Experience since the last level.</summary>
        public int GetExp() => owned.exp - owned.GetLevelExp(owned.GetLv());

        public int GetExpGapToNextLv(int lv) => owned.GetLevelExp(lv + 1) - owned.GetLevelExp(lv);

        private int Column => (Skill.GetSkill(owned.id)?.Rare ?? 1) - 1;
    }
}
