using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Making a unit ready for the rules from its kind, its level and what its owner gave it.</summary>
public sealed partial class Unit
{
    private UnitObject? ownedUnit;

    /// <summary>Called after the values are set, so that saved or overridden ones can be put back.</summary>
    public Action<Unit>? postInitAction { get; set; }

    /// <summary>The models that the unit shows while a certain partner stands behind it.</summary>
    public string[] modelWhenHasSupporter { get; private set; } = [];

    public bool IsOwnedByPlayer => Battle.Data.UID is { } player && ownerUID == player;

    /// <param name="ignore">Leaves skills and health as they are, for a unit that will get them from elsewhere.</param>
    public void InitUnit(bool ignore)
    {
        if (UniqueBattleFieldID == -1)
            UniqueBattleFieldID = Random.Shared.Next(1, int.MaxValue - 1);

        if (Row is not { } kind)
        {
            Log.Error($"Missing unit data for {UnitID}");
            return;
        }

        TakeFromOwner(kind);
        if (!ignore)
            EquipSkills(kind);

        if (Battle.Tables.GetPassive(kind.passiveSkill) is { } passive)
            passiveSkills = passive;
        else
            Log.Warning($"Unit ID({UnitID}) cannot find PassiveSkill.Effect");
        initUnitValue(kind, ignore);
    }

    private void TakeFromOwner(UnitDataObject kind)
    {
        ownedUnit = isProp ? null : Battle.Data.GetUnit(UnitID);
        var isFromAccount = Team is (int)GameState.Turn.Player or (int)GameState.Turn.Guest && ownerUID != ComputerOwner;
        if (Battle.Data.UID is null || !isFromAccount)
            return;

        weapon ??= Battle.Data.GetWeapon(ownerUID, UnitID);
        talent = Battle.Data.GetTalent(ownerUID, kind.name);
    }

    private void EquipSkills(UnitDataObject kind)
    {
        var weaponSkill = Arms?.skill ?? -1;
        if (Skills.Count > 0)
        {
            if (Team <= (int)GameState.Turn.Guest && FindSkill(weaponSkill) is null)
                Equip(weaponSkill, EquipSkill.Unlimited);
            return;
        }

        foreach (var skill in kind.fixedSkill ?? [])
            Equip(skill, EquipSkill.Unlimited);

        if (ownedUnit is not null && Team == (int)GameState.Turn.Player)
        {
            foreach (var skill in (int[])[ownedUnit.skill1, ownedUnit.skill2, ownedUnit.skill3])
            {
                if (kind.fixedSkill?.Contains(skill) != true)
                    Equip(skill, Battle.Data.GetSkillNum(skill));
            }
        }

        Equip(weaponSkill, EquipSkill.Unlimited);
    }

    private void Equip(int id, int num)
    {
        if (id >= 0 && Battle.Tables.GetSkill(id) is { } skill)
            Skills.Add(new EquipSkill(skill, num, GetMySkillLv(id)));
    }

    private void initUnitValue(UnitDataObject kind, bool ignoreHP)
    {
        // The element comes first: a partner lends more to a unit of its own.
        unitElement = (Element)kind.element;
        unitType = kind.UnitType;
        Races = [.. (kind.race ?? []).Where(Battle.Data.HasRace)];
        size = Math.Max(1, kind.size);

        // All at once: asked for later, they would depend on who has looked when.
        foreach (var property in supporterUnit?.SupporterProperty ?? [])
            GetSupporterPropertyValue((Property)property);

        MaxHP = Grown(kind.maxHP, kind.curveHP, Property.MaxHP);
        if (IsOwnedByPlayer)
            MaxHP += CalcUnitTemperament(TemperamentType.HP);
        if (HP < 0 && !ignoreHP)
            HP = MaxHP;

        magicPower = GrownWithSupport(kind.maxMag, kind.curveMag, Property.MagicPower);
        attack = GrownWithSupport(kind.maxAtk, kind.curveAtk, Property.Attack);
        defence = GrownWithSupport(kind.maxDef, kind.curveDef, Property.Deffence);
        hitRate = GrownWithSupport(kind.maxHit, kind.curveHit, Property.HitRate);
        dodge = GrownWithSupport(kind.maxDod, kind.curveDod, Property.Dodge);
        criticalHit = GrownWithSupport(kind.maxCri, kind.curveCri, Property.Critical);
        block = kind.block + Extra(Property.Block);
        counterAtk = kind.counter + Extra(Property.Counter);
        moveSpeed = kind.move + Extra(Property.MOV);

        SupporterProperty = kind.DefenderProperty ?? [];
        modelWhenHasSupporter = kind.DefenderModelChange ?? [];
        supportSkill = kind.ChaseSkill;
        supportBuff = kind.DefenderBuff;
        breakBuff = kind.BreakBuff ?? [UsualBreakBuff];
        maxChasePoint = kind.maxChasePoint;
        if (chasePoint < 0)
            chasePoint = maxChasePoint;

        _change = kind.change;
        SetUnitChangeCDTime(true);
        _naturalSkill = kind.naturalSkill;
        postInitAction?.Invoke(this);

        // A battle that goes on in the middle of a turn keeps the actions that were left.
        if (Stage.saveState is SaveState.None or SaveState.StartOfTurn)
            activeTimes = RollActions();
    }

    private int GrownWithSupport(int finalValue, int curve, Property property) =>
        Grown(finalValue, curve, property) + GetSupporterPropertyValue(property);

    private int Grown(int finalValue, int curve, Property property) =>
        UnitNumericalData.GetValue(finalValue, curve, Lv) + Extra(property);

    /// <summary>What weapon and devotion add.</summary>
    private int Extra(Property property) =>
        (Arms?.GetAttribute(property) ?? 0) + Battle.Data.GetTalentPropertyValue(talent, property, Row?.talent);
}
