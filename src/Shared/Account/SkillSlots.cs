namespace Vellmarch.Shared.Account;

/// <summary>The places for skills of a unit. The account keeps each in a field of its own.</summary>
public static class SkillSlots
{
    /// <summary>Stands for the skill of a free place.</summary>
    public const int Free = -1;

    extension(UnitObject unit)
    {
        /// <summary>The skills in the unit's places, with <see cref="Free"/> in those without one. Those of its kind come first.</summary>
        public int[] SkillIds => [unit.skill1, unit.skill2, unit.skill3];
    }
}
