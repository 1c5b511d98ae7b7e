using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>Units outside of battles.</summary>
public partial class StageBattle
{
    /// <summary>
    /// Sets a unit up without a field, so that pages show the values with which it begins battles, before anybody else gives it a buff.
    /// </summary>
    /// <param name="behind">The partner behind it; null for none.</param>
    public static Unit Muster(IBattleData data, UnitSaveData front, UnitSaveData? behind)
    {
        StageBattle nowhere = new(data, new QuestObject(), new StageSettingData { randTableSize = 2 });
        Unit unit = nowhere.MakeUnit(front);
        unit.supporterUnit = behind is null ? null : nowhere.MakeUnit(behind);
        unit.supporterUnit?.InitUnit(false);
        unit.InitUnit(false);
        nowhere.Units.Add(unit);
        nowhere.Rules.HandleDebutPassive();
        return unit;
    }
}
