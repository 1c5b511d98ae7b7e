using Vellmarch.Engine;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Levels and basic facts of owned units. The level follows from the experience.</summary>
public static partial class OwnedUnits
{
    extension(UnitObject unit)
    {
        /// <summary>The master data of the unit's kind.</summary>
        public UnitDataObject? Kind => ClientData.GetUnitData(unit.id);

        /// <summary>The experience at which a level begins.</summary>
        public int GetLevelExp(int lv) => ClientData.Tables.UnitExperience.GetLevelExp(unit.Curve, lv);

        /// <summary>The level for an amount of experience.</summary>
        public int GetLevel(int r_exp) => ClientData.Tables.UnitExperience.GetLevel(unit.Curve, r_exp, UnitObject.HighestLevel);

        public int GetLv() => unit.GetLevel(unit.exp);

        /// <summary>Experience since the last level.</summary>
        public int GetExp() => unit.exp - unit.GetLevelExp(unit.GetLv());

        public int GetExpGapToNextLv(int lv) => unit.GetLevelExp(lv + 1) - unit.GetLevelExp(lv);

        /// <summary>The progress within the level for an amount of experience, from 0 to 1.</summary>
        public float GetExpRatio(int r_exp)
        {
            int level = unit.GetLevel(r_exp);
            int gap = unit.GetExpGapToNextLv(level);
            return gap == 0 ? 1 : (r_exp - unit.GetLevelExp(level)) / (float)gap;
        }

        /// <summary>The progress within the level, from 0 to 1; complete where the limits allow no further level.</summary>
        public float GetExpAsRatio() => unit.GetLv() >= unit.GetMaxLv() ? 1 : unit.GetExpRatio(unit.exp);

        /// <summary>The level with the progress towards the next one as a fraction.</summary>
        public float GetRationalLv(int r_exp) => unit.GetLevel(r_exp) + unit.GetExpRatio(r_exp);

        /// <summary>The number of levels that additional experience gives.</summary>
        [FixedName]
        public float GetLvDiffRatio(int addedExp) => unit.GetRationalLv(unit.exp + addedExp) - unit.GetRationalLv(unit.exp);

        /// <summary>The highest level that the unit's kind and limit breaks allow.</summary>
        public int GetMaxLv() => unit.Kind?.GetMaxLv(unit.limit) ?? 0;

        public int GetElement() => unit.Kind?.element ?? 0;

        public int GetClass(UnitDataObject? data) => (data ?? unit.Kind)?._class ?? -1;

        public int GetClassCluster(ClassObject? data) => (data ?? ClientData.instance.GetUnitClassData(unit.id))?.cluster ?? -1;

        public int GetMoveType(UnitDataObject? data) => ClientData.instance.GetClassData(unit.GetClass(data))?.type ?? -1;

        /// <summary>The fixed skill of the unit's kind in a slot; <see cref="SkillSlots.Free"/> if it has none there.</summary>
        public int GetDefaultSkill(int idx) => idx >= 0 && unit.Kind is { } kind ? kind.FixedSkill(idx) : SkillSlots.Free;

        /// <summary>The karma for dismissing the unit.</summary>
        public int GetKP() => unit.Kind?.GetKP(unit.GetLv(), unit.limit) ?? 0;

        /// <summary>The unit's name; for the player's own figure, the player's name.</summary>
        public string GetLocalName() => unit.GetLocalName(ClientData.instance.AvatarData);

        public string GetLocalName(AvatarObject? ao) => Caption.GetUnitName(unit.id, ao);

        [FixedName]
        public bool IsTemperamentTotalMax() =>
            unit.GetTemperamentTotal() >= ClientData.GetConstValue(ConstDesignTable.ConstID.Temperament_TotalMax);

        private int Curve => unit.Kind?.curveExp ?? 0;
    }

    extension(UnitDataObject kind)
    {
        /// <summary>The karma for dismissing a unit of this kind.</summary>
        public int GetKP(int lv, int limit)
        {
            if (ClientData.GetLevelInfo(lv) is not { } level || ClientData.GetLevelInfo(1) is not { } first)
                return 0;
            int karma = level.GetKarma(kind.rare, limit, first);
            if (ClientData.Shops.GetActivityDataObject(activity => activity.type == LevelInfoObject.KarmaActivity) is not { } bonus)
                return karma;
            Log.Warning($" activity : {LevelInfoObject.KarmaActivity}");
            return bonus.Scale(karma);
        }

        public int GetCluster() => ClientData.instance.GetClassData(kind._class)?.cluster ?? -1;

        public int GetMoveType() => ClientData.instance.GetClassData(kind._class)?.type ?? -1;

        /// <summary>Whether units of this kind can learn a skill: skills are either for certain units or for classes.</summary>
        public bool CanEquipSkill(int skillID)
        {
            if (Skill.GetSkill(skillID) is not { } skill || ClientData.instance.GetClassData(kind._class) is not { } ownClass)
            {
                Log.Warning($"Bad unit data: {kind.id}");
                return false;
            }
            return skill.CanBeLearnedBy(kind, ownClass, PassiveSkill.GetPassive(kind.passiveSkill));
        }

        /// <summary>A value of the kind at its first level, by its sort key in lists; -1 for an unknown key.</summary>
        public int GetPropertyByStr(string str) => str switch
        {
            "Level" => kind.GetLv(),
            "UnitClass" => kind.GetClass(),
            "UnitElem" => kind.GetElement(),
            "Dodge" => kind.GetDodge(),
            "Attack" => kind.GetAttack(),
            "Defence" => kind.GetDefence(),
            "MagicPower" => kind.GetMagicPower(),
            "Accuracy" => kind.GetHitRate(),
            "CriticalHit" => kind.GetCritHit(),
            "Move" => kind.GetMove(),
            "LimitBreak" => 0,
            "MoveType" => kind.GetMoveType(),
            "HP" => kind.GetHp(),
            "Rare" => kind.rare,
            _ => -1,
        };

        public static bool CanDismiss(int id) => ClientData.GetUnitData(id)?.dismiss == true;
    }
}
