using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Battle;

/// <summary>Effects from behind the troops: the skills of leaders and advisers, formations and traps.</summary>
public sealed partial class LegionBattle
{
    /// <summary>The leader and the adviser can use skills. The other members of a legion's team only add strength.</summary>
    private const int Casters = 2;

    /// <summary>The face id of an announcement without a unit.</summary>
    private const int NoFace = -2;

    private readonly List<RegisterLegionSkillData> registerLegionSkillTable = [];
    private readonly List<LegionSkillCDTime> legionSkillCDTimeTable = [];

    /// <summary>The commanders whose skills can be called, the leader first.</summary>
    public IEnumerable<UnitSaveData> GetCasters(Faction faction) => LegionOf(faction).commanders.Take(Casters);

    /// <summary>How many exchanges must pass until a skill is ready.</summary>
    public int GetLegionSkillCDTime(int unitID, Faction faction) =>
        legionSkillCDTimeTable.Find(entry => entry.faction == faction && entry.unitID == unitID)?.cdTime ?? 0;

    public bool CanCastLegionSkill(int unitID, Faction faction) =>
        GetLegionSkill(unitID) is { } skill && skill.HasActiveLegionSkill() && GetLegionSkillCDTime(unitID, faction) < 1
        && GetMorale(TeamOf(faction)) >= skill.GetLegionSkillMoraleCost();

    /// <summary>The morale that a commander's skill costs.</summary>
    public int CostOf(int unitID) => GetLegionSkill(unitID)?.GetLegionSkillMoraleCost() ?? 0;

    /// <summary>The health with which a side began the battle.</summary>
    public int HealthAtStart(Faction faction)
    {
        return Units.Concat(DeadUnits).Where(unit => unit.GetFaction() == Faction.Player == (faction == Faction.Player)).Sum(AtStart);

        // Only wounded units begin with a health of their own.
        int AtStart(Unit unit) =>
            Settings.units.Find(one => one.UniqueBattleFieldID == unit.UniqueBattleFieldID)?.HP is > 0 and var own ? own : unit.MaxHP;
    }

    /// <summary>Whether a skill is called for the next exchange.</summary>
    public bool LegionSkillIsInRegister(int unitID, Faction faction) =>
        registerLegionSkillTable.Contains(new RegisterLegionSkillData(faction, unitID));

    public override StageSaveData Save()
    {
        StageSaveData save = base.Save();
        (save.registerLegionSkillTable, save.legionSkillCDTimeTable) = ([.. registerLegionSkillTable], [.. legionSkillCDTimeTable]);
        return save;
    }

    protected override void Restore(StageSaveData save)
    {
        base.Restore(save);
        registerLegionSkillTable.AddRange(save.registerLegionSkillTable);
        legionSkillCDTimeTable.AddRange(save.legionSkillCDTimeTable);
    }

    /// <summary>Calls the skill of a commander for the next exchange, or cancels the call.</summary>
    private void RegisterLegionSkill(int unitID)
    {
        RegisterLegionSkillData call = new(Faction.Player, unitID);
        if (!registerLegionSkillTable.Remove(call))
            registerLegionSkillTable.Add(call);
    }

    /// <summary>Uses the called skills. One that can no longer be paid for does nothing.</summary>
    private void HandleUseLegionSkill()
    {
        foreach ((Faction faction, int unitID) in registerLegionSkillTable)
        {
            if (!CanCastLegionSkill(unitID, faction) || GetLegionSkill(unitID) is not { } skill)
                continue;
            if (skill.GetLegionSkillCDTime() is > 0 and var time)
            {
                legionSkillCDTimeTable.RemoveAll(entry => entry.faction == faction && entry.unitID == unitID);
                legionSkillCDTimeTable.Add(new LegionSkillCDTime(faction, unitID, time));
            }
            AddMorale(TeamOf(faction), -skill.GetLegionSkillMoraleCost());
            TriggerLegionSkill(unitID, faction, TriggerTime.UseInLegionWar);
        }
        registerLegionSkillTable.Clear();
    }

    private void ExcuteCD()
    {
        for (int i = 0; i < legionSkillCDTimeTable.Count; i++)
        {
            LegionSkillCDTime entry = legionSkillCDTimeTable[i];
            legionSkillCDTimeTable[i] = entry with { cdTime = Math.Max(0, entry.cdTime - 1) };
        }
    }

    protected override void HandleLegionSkillStartOfTurn() => TriggerLegionSkillForAll(TriggerTime.TriggerByServerOfTurn);

    private void TriggerLegionSkillForAll(TriggerTime when)
    {
        foreach (Faction faction in (Faction[])[Faction.Player, Faction.Enemy])
        {
            foreach (UnitSaveData commander in GetCasters(faction))
                TriggerLegionSkill(commander.ID, faction, when);
        }
    }

    private void TriggerLegionSkill(int unitID, Faction faction, TriggerTime when)
    {
        if (GetLegionSkill(unitID) is { } skill)
            Act(skill, faction, when, unitID);
    }

    private void TriggerFormationForAll()
    {
        foreach (Faction faction in (Faction[])[Faction.Player, Faction.Enemy])
        {
            LegionFormationDataObject? formation = Rules.Data.GetLegionFormationData(LegionOf(faction).formation);
            if (Rules.Tables.GetPassive(formation?.passiveID ?? -1) is { } skill)
                Act(skill, faction, TriggerTime.Intermission, NoFace);
        }
    }

    /// <summary>Applies the effects of a skill for a side. A commander announces the skill before the first effect that works.</summary>
    private void Act(PassiveSkill skill, Faction faction, TriggerTime when, int commander)
    {
        Faction foes = faction == Faction.Player ? Faction.Enemy : Faction.Player;
        bool isAnnounced = commander < 0;
        foreach (PassiveSkill.Effect effect in skill.GetLegionEffects(when))
        {
            if (!Rules.Occurs(effect))
                continue;
            if (!isAnnounced)
            {
                Tell(new Happening.CutIn(
                    commander, LegionOf(faction).avatar, $"P_Skill_{skill.id}", $"P_Skill_Info_{skill.id}", ""));
            }
            isAnnounced = true;
            Faction side = effect.faction == Faction.Enemy ? foes : faction;
            switch (effect.effectType)
            {
                case PassiveSkill.Type.Buff:
                    Rules.GiveBuffs(effect, side, asksGender: when == TriggerTime.Intermission);
                    break;
                case PassiveSkill.Type.Morale:
                    AddMorale(TeamOf(side), effect.propertyAdder);
                    break;
                case PassiveSkill.Type.UseSkillInLegion when Rules.Tables.GetSkill(effect.getTargetParam(0)) is { } blow:
                    StrikeFromBehind(commander, faction, blow);
                    break;
            }
        }
    }

    /// <summary>Now and then somebody cheers a legion on as it attacks, which raises its morale.</summary>
    private void Cheer(Faction faction)
    {
        BattleRates rates = Rules.Data.Rates;
        if (!Rules.Dice.Succeeds(rates.LegionCorpsAttackCutSceneProbability))
            return;
        int team = TeamOf(faction), before = GetMorale(team);
        bool hasMorale = Rules.Data.GetConstValue(ConstDesignTable.ConstID.LegionEnableMorale) != -1;
        int after = hasMorale ? Math.Clamp(before + rates.LegionCorpsAttackCutSceneMorale, 0, MostMorale) : before;
        Tell(new Happening.Cheered((GameState.Turn)team, after - before));
        SetMorale(team, after);
    }

    /// <summary>Attacks the other side with the strength of a commander; this cannot be countered.</summary>
    private void StrikeFromBehind(int commander, Faction faction, Skill skill)
    {
        Unit caster = MakeUnit(LegionOf(faction).commanders.Find(one => one.ID == commander)!);
        caster.InitUnit(false);
        bool isOurs = faction == Faction.Player;
        List<Happening> blows = [];
        foreach (Unit target in GetSkillTargetList(isOurs, skill, GetLines(!isOurs)))
        {
            int damage = (int)(BattleLogic.SkillAddPropertyCalculator(caster.GetProperty, target, skill) * skill.GetPowerByLv(1) * 0.01f);
            target.HP = Math.Clamp(target.HP - damage, 0, target.MaxHP);
            blows.Add(new Happening.Struck(0, target.UniqueBattleFieldID, skill.id, BattleInfo.BattleResult.Damage, damage, target.HP));
        }
        Tell(new Happening.Volley(blows.Count));
        blows.ForEach(Tell);
        RemoveFallen();
    }

    /// <summary>Damages the enemy before the first exchange, but defeats no unit.</summary>
    private void HandleTrapEffectWhenStartStage()
    {
        if (Rules.Data.GetLegionTrapData(LegionOf(Faction.Player).trap) is not { } trap)
            return;
        int place = Array.IndexOf(quest.legionTrapList ?? [], trap.id);
        float strength = place >= 0 && place < quest.legionTrapRatio?.Length ? quest.legionTrapRatio[place] / 100f : 1;
        Tell(new Happening.CutIn(
            NoFace, null, $"LegionTrapCutSceneTitle_{trap.id}", $"LegionTrapCutSceneInfo_{trap.id}", ""));
        foreach (PassiveSkill.Effect effect in trap.effectList ?? [])
        {
            if (!effect.isRightEffect(Faction.Enemy, TriggerTime.Intermission, PassiveSkill.Type.Property, PassiveSkill.TypeEffect.Increase)
                || !Rules.Occurs(effect) || !effect.hasUnitProp(Property.HP))
                continue;
            foreach (Unit unit in Units.Where(static unit => unit.Side == GameState.Turn.Enemy))
            {
                int change = BattleLogic.RegenerationCalculator(unit.MaxHP, effect.GetRatio * strength);
                Tell(Rules.ChangeHealth(unit, change, unit.passiveSkills.id, isBuff: false));
            }
        }
    }

    /// <summary>What supports the troops of a side.</summary>
    public LegionSide LegionOf(Faction faction) =>
        Settings.legions.ElementAtOrDefault(faction == Faction.Player ? 0 : 1) ?? new LegionSide();

    private PassiveSkill? GetLegionSkill(int unitID) => Rules.Tables.GetPassive(Rules.Data.GetUnitData(unitID)?.legionSkill ?? -1);

    private static int TeamOf(Faction faction) => (int)(faction == Faction.Player ? GameState.Turn.Player : GameState.Turn.Enemy);
}
