namespace Vellmarch.Shared.Account;

/// <summary>The places for skills of a unit. The account keeps each in a field of its own.</summary>
public static class SkillSlots
{
    /// <summary>Stands for the skill of a free place.</summary>
    public const int Free = -1;

    private static int At(int[] skills, int place) => place < skills.Length ? skills[place] : Free;

    extension(UnitObject unit)
    {
        /// <summary>The skills in the unit's places, with <see cref="Free"/> in those without one. Those of its kind come first.</summary>
        public int[] SkillIds
        {
            get => [unit.skill1, unit.skill2, unit.skill3];
            set => (unit.skill1, unit.skill2, unit.skill3) = (At(value, 0), At(value, 1), At(value, 2));
        }
    }
}
