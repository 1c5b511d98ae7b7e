using Vellmarch.Engine;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The tables of skills, passive skills, buffs and zones, read on first use.</summary>
public sealed partial class MasterTables
{
    private BattleTables? checkedBattle;

    /// <summary>The talents that devotion to units can unlock.</summary>
    public TalentTables Talents { get; } = new();

    public BattleTables battleTables
    {
        get
        {
            BattleTables tables = World.Battle;
            if (checkedBattle != tables)
                CheckLowerBounds(checkedBattle = tables);
            return tables;
        }
    }

    /// <summary>Logs passive skills whose lower bound is for an invalid property. They work all the same.</summary>
    private static void CheckLowerBounds(BattleTables tables)
    {
        const string Check = "PassiveSkill_Special_PropertyLowerBound";
        foreach (PassiveSkill passive in tables.Passives)
        {
            foreach (PassiveSkill.Effect effect in passive.getSpecialEffects(PassiveSkill.Special.PropertyLowerBound))
            {
                bool isValid = Array.TrueForAll(
                    effect.propList ?? [], property => property == Property.All || ClientData.ParameterIsValid(Check, (int)property));
                if (!isValid)
                    Log.Error($"PassiveSkillID:{passive.id} has invalid paramter.({Check})");
            }
        }
    }
}

/// <summary>Finds rows of the battle's tables by id.</summary>
public static class BattleRows
{
    extension(Skill)
    {
        public static int ComboSkillIndex => ClientData.Tables.battleTables.ComboSkillIndex;

        public static int CounterSkillIndex => ClientData.Tables.battleTables.CounterSkillIndex;

        public static Skill? GetSkill(int id) => ClientData.Tables.battleTables.GetSkill(id);
    }

    extension(PassiveSkill)
    {
        public static PassiveSkill? GetPassive(int id) => ClientData.Tables.battleTables.GetPassive(id);
    }

    extension(Buff)
    {
        public static Buff? GetBuff(int id) => ClientData.Tables.battleTables.GetBuff(id);
    }
}
