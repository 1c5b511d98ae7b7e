using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

public sealed partial class UnitSaveData
{
    /// <summary>Copies all that a unit has from its owner.</summary>
    /// <param name="data">The tables.</param>
    /// <param name="udo">The owner's account, or the part of it that others may see.</param>
    /// <param name="id">The kind of unit.</param>
    /// <param name="changed">A record of the unit that replaces that of the account, such as one with more experience.</param>
    public void BakeFromUserData(IBattleData data, UserDataObject udo, int id, UnitObject? changed = null)
    {
        (ID, ownerUID) = (id, udo.UID);
        if (data.GetUnitData(id) is not { } kind)
            return;
        to = udo.DevotionTo(kind);
        sympathy = GetSympathy(data, kind, udo.sympathy ?? []);
        if ((changed ?? udo.GetUnitObjByID(id)) is not { } unit)
        {
            Lv = Math.Max(Lv, 1);
            return;
        }
        if (Lv < 1)
            Lv = data.GetLevel(unit);
        wo = udo.WeaponOf(unit);
        temperament = [.. unit.musicNote ?? []];
        if (team != (int)GameState.Turn.Player && !isBorrowed)
            return;
        int[] fixedSkills = kind.fixedSkill ?? [];
        skillIDs = [.. fixedSkills.Select(static skill => new EquipSkillData { id = skill, num = EquipSkill.Unlimited })];
        foreach (int skill in unit.SkillIds)
        {
            if (skill >= 0 && !fixedSkills.Contains(skill))
                skillIDs.Add(new EquipSkillData { id = skill, num = udo.GetSkillCount(skill) });
        }
    }

    /// <summary>The bonuses that a kind of unit gets from a list of sympathies; its passive skill sets the amounts.</summary>
    public static Dictionary<int, int> GetSympathy(IBattleData data, UnitDataObject kind, IEnumerable<SympathyStatus> all)
    {
        Dictionary<int, int> felt = [];
        float share = data.Tables.GetPassive(kind.passiveSkill)?.GetSympathyShare() ?? 0;
        if (share == 0)
            return felt;
        foreach (SympathyStatus status in all)
            felt.TryAdd((int)status.property, (int)(share * status.value));
        return felt;
    }
}
