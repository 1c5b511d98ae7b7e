using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Sets a unit up for the rules from its kind, its level and its owner's data.</summary>
public sealed partial class Unit
{
    /// <summary>The models that the unit shows while a certain partner stands behind it.</summary>
    public string[] modelWhenHasSupporter { get; private set; } = [];

    /// <param name="ignore">Leaves skills and health as they are, for a unit that gets them from elsewhere.</param>
    public void InitUnit(bool ignore)
    {
        if (Row is not { } kind)
        {
            Log.Error($"Missing unit data for {UnitID}");
            return;
        }
        if (!ignore)
            EquipSkills(kind);

        if (Rules.Tables.GetPassive(kind.passiveSkill) is { } passive)
            passiveSkills = passive;
        else
            Log.Warning($"Unit ID({UnitID}) cannot find PassiveSkill.Effect");
        initUnitValue(kind, ignore);
    }

    private void EquipSkills(UnitDataObject kind)
    {
        int weaponSkill = Arms?.skill ?? -1;
        if (Skills.Count > 0)
        {
            if (Team <= (int)GameState.Turn.Guest && FindSkill(weaponSkill) is null)
                Equip(weaponSkill, EquipSkill.Unlimited);
            return;
        }
        foreach (int skill in kind.fixedSkill ?? [])
            Equip(skill, EquipSkill.Unlimited);

        Equip(weaponSkill, EquipSkill.Unlimited);
    }

    private void Equip(int id, int num)
    {
        if (id >= 0 && Rules.Tables.GetSkill(id) is { } skill)
            Skills.Add(new EquipSkill(skill, num, Battle.GetSkillLv(this, id)));
    }

    private void initUnitValue(UnitDataObject kind, bool ignoreHP)
    {
        // The element comes first: a partner gives more to a unit of the same element.
        unitElement = (Element)kind.element;
        unitType = kind.UnitType;
        Races = [.. (kind.race ?? []).Where(Rules.Data.HasRace)];
        size = Math.Max(1, kind.size);

        // All at once: later, the values would depend on the moment of the first read.
        foreach (int property in supporterUnit?.SupporterProperty ?? [])
            GetSupporterPropertyValue((Property)property);

        MaxHP = Grown(kind, Property.MaxHP) + CalcUnitTemperament(TemperamentType.HP);
        magicPower = GrownWithSupport(kind, Property.MagicPower);
        attack = GrownWithSupport(kind, Property.Attack);
        defence = GrownWithSupport(kind, Property.Deffence);
        hitRate = GrownWithSupport(kind, Property.HitRate);
        dodge = GrownWithSupport(kind, Property.Dodge);
        criticalHit = GrownWithSupport(kind, Property.Critical);
        block = Grown(kind, Property.Block);
        counterAtk = Grown(kind, Property.Counter);
        moveSpeed = Grown(kind, Property.MOV);

        if (udOverride is { } values)
            Override(values);
        if (HP < 0 && !ignoreHP)
            HP = MaxHP;

        SupporterProperty = kind.DefenderProperty ?? [];
        modelWhenHasSupporter = kind.DefenderModelChange ?? [];
        supportSkill = kind.ChaseSkill;
        supportBuff = kind.DefenderBuff;
        breakBuff = kind.BreakBuff ?? [UsualBreakBuff];
        maxChasePoint = kind.maxChasePoint;
        if (chasePoint < 0)
            chasePoint = maxChasePoint;

        (_change, _naturalSkill) = (kind.change, kind.naturalSkill);
        SetUnitChangeCDTime(true);
        Gift = _naturalSkill is { skillID: >= 0 and var gift } && Rules.Tables.GetSkill(gift) is { } skill
            ? new EquipSkill(skill, lv: Battle.GetSkillLv(this, gift)) { IsGift = true }
            : null;

        // A battle resumed in the middle of a turn keeps the remaining actions.
        if (Battle.saveState is SaveState.None or SaveState.StartOfTurn)
            activeTimes = RollActions();
    }

    /// <summary>Replaces the unit's values by those that a quest sets.</summary>
    private void Override(UnitOverride values)
    {
        MaxHP = Or(values.maxHP, MaxHP);
        moveSpeed = Or(values.mov, moveSpeed);
        attack = Or(values.atk, attack);
        defence = Or(values.def, defence);
        magicPower = Or(values.magPow, magicPower);
        dodge = Or(values.dodge, dodge);
        hitRate = Or(values.hitR, hitRate);
        criticalHit = Or(values.crit, criticalHit);
        block = Or(values.block, block);
        counterAtk = Or(values.counter, counterAtk);
        if (values.pSkill != -1 && Rules.Tables.GetPassive(values.pSkill) is { } passive)
            passiveSkills = passive;

        static int Or(int value, int own) => value == -1 ? own : value;
    }

    private int GrownWithSupport(UnitDataObject kind, Property property) => Grown(kind, property) + GetSupporterPropertyValue(property);

    /// <summary>The kind's own value with the bonuses of weapon and devotion.</summary>
    private int Grown(UnitDataObject kind, Property property) => kind.ValueAt(Lv, property)
        + (Arms?.GetAttribute(property) ?? 0) + Rules.Data.GetTalentPropertyValue(talent, property, kind.talent);
}
