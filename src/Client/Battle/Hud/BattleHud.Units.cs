using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The order of the units, their effects, and the forecast of the selected skill.</summary>
public sealed partial class BattleHud
{
    private const int PerMille = 1000;
    private const string Gifted = "Creation", Bonded = "Handshake";

    private readonly BattleInfo preview = new();
    private readonly List<SeenUnit> acting = [];
    private bool hasNews = true;

    public void ForgetForecast()
    {
        Forecast.Hide();
        foreach (UnitFigure figure in stage.Figures)
            figure.Panel.Forget();
    }

    /// <summary>Shows what a skill would do at a cell.</summary>
    /// <param name="from">The cell from which the unit would act.</param>
    /// <param name="target">The target cell.</param>
    /// <param name="others">All units that the skill would reach.</param>
    public void ShowForecast(Unit unit, Point from, EquipSkill equipped, Point target, IReadOnlyList<Unit> others)
    {
        Skill skill = equipped.GetAffectSkill(unit, from, target);
        Unit? main = others.FirstOrDefault(other => other.Covers(target)) ?? others.FirstOrDefault();
        foreach (Unit other in others)
        {
            if (stage.FigureOf(other.UniqueBattleFieldID) is not { } figure)
                continue;
            int value = stage.Battle.Rules.ProbeResultValue(
                unit, from, other, other == unit ? from : other.gridPos, equipped.Lv, skill, false, preview);
            if (preview.Result == BattleResult.Heal)
                figure.Panel.Foretell(other.HP + value, $"+{Short(value)}");
            else if (preview.isDealingDamage)
                figure.Panel.Foretell(
                    other.HP - value * Math.Max(1, skill.multiHit), $"-{Short(value)}" + (skill.multiHit > 1 ? $" x{skill.multiHit}" : ""));
            figure.Panel.WouldBeChased = !unit.IsFriendly(other) && other.CheckBeChased(preview.TargetChasePoint) && unit.CheckCanChase();
            if (other == main)
                ShowForecast(unit, other, skill, value, figure);
        }

        if (main is not null && others.Count == 1 && skill.CanTriggerCombo && !unit.IsFriendly(main))
            ShowWhoJoinsIn(unit, main);
    }

    private static string Short(int value) => value > 10000 ? $"{value / 1000}K" : value.ToString(CultureInfo.InvariantCulture);

    private void ShowForecast(Unit unit, Unit other, Skill skill, int value, UnitFigure figure)
    {
        bool isHeal = preview.Result == BattleResult.Heal;
        if (!isHeal && !preview.isDealingDamage)
        {
            if (skill.buffIDs.Length == 0)
                return;
            // A skill that only gives buffs lists them.
            Forecast.Show(skill.buffIDs.Select(static buff => (Caption.Get($"Buff_Name_{buff}"),
                Buff.GetBuff(buff)?.effectType != Buff.EffectType.debuff)).ToArray());
        }
        else
        {
            List<(string, bool)> why = [];
            Add("element", preview.ElementResult);
            Add("terrain", preview.TerrainResult);
            Add("class", preview.ClassesResult);
            int evasion = Math.Clamp((PerMille - stage.Battle.Rules.ProbeEvasion(unit, other, skill)) / 10, 0, 100);
            string chances = isHeal ? ""
                : Caption.Get("Battle_chances", $"{100 - evasion}", $"{stage.Battle.Rules.ProbeCriticalRate(unit, other, skill, preview)}");
            int after = isHeal ? other.HP + value : other.HP - value * Math.Max(1, skill.multiHit);
            Forecast.Show(value, Caption.Get(isHeal ? "Battle_heals" : "Battle_damages"), Share(other.HP), Share(after), chances, why);

            void Add(string what, Relation relation)
            {
                if (relation != Relation.Balance)
                    why.Add((Caption.Get($"unit_panel_{what}_{(int)relation}"), relation == Relation.Overcome));
            }
        }

        Forecast.Stand(
            figure.Object, figure.Height, stage.View.Camera,
            [.. stage.Figures.Where(one => one != figure).Select(one => one.Panel.WorldBox.Inset(-12, -26)), .. Bars]);
        Forecast.Show();

        float Share(int health) => Math.Clamp(health / (float)Math.Max(1, other.MaxHP), 0, 1);
    }

    private void ShowWhoJoinsIn(Unit unit, Unit target)
    {
        foreach (Unit friend in stage.Battle.Units)
        {
            if (friend != unit && friend.IsFriendly(unit) && friend.ComboTrigger is not null
                && stage.FigureOf(friend.UniqueBattleFieldID) is { } figure
                && friend.Skills.Exists(own => own.skill.CanTriggerCombo && stage.Battle.IsInReach(friend, own.skill, target.gridPos)))
                figure.Panel.JoinsIn = true;
        }
    }

    /// <summary>The name of a unit. A stage may rename units, and the main units of players have the players' names.</summary>
    public string NameOf(SeenUnit seen) =>
        stage.Battle.GetUnitFromUniqueBattleFeildID(seen.ID, includeDead: true, includeSupporter: false) switch
        {
            { nameOverride: { Length: > 0 } given } => given,
            { aoOverride.name: { Length: > 0 } own } when UnitDataObject.IsMyMainUnit(seen.UnitID) => own,
            _ => Caption.GetUnitName(seen.UnitID),
        };

    private string LenderOf(SeenUnit seen) =>
        stage.Battle.GetUnitFromUniqueBattleFeildID(seen.ID, includeDead: true, includeSupporter: false)?.isBorrowed == true
            ? stage.Visit.Ally?.avatar?.name ?? ""
            : "";

    /// <summary>The effects on a unit: its passive skill, the bonuses from its team, a temporary form, and its buffs.</summary>
    private List<Effect> EffectsOf(SeenUnit seen)
    {
        List<Effect> effects = [];
        Unit? unit = stage.Battle.GetUnitFromUniqueBattleFeildID(seen.ID, includeDead: true, includeSupporter: false);
        if (unit is { passiveSkills.id: > 0 and var passive })
            effects.Add(new Effect(passive, Caption.Get($"P_Skill_{passive}"), Caption.Get($"P_Skill_Info_{passive}"), Kind: Gifted));
        foreach ((int property, int value) in unit?.sympathy.Where(static felt => felt.Value > 0) ?? [])
            effects.Add(new Effect(unit!.passiveSkills.id, Caption.Get("PassiveSympathyName_Default"),
                Caption.Get("PassiveSympathyInfo_Default", Caption.GetUnitProp(property), Written(value)), Kind: Bonded));
        if (unit?.supporterUnit is { } partner)
            effects.Add(new Effect(
                partner.UnitID, Caption.GetUnitName(partner.UnitID), Caption.Get("Battle_partner", $"{partner.Lv}"), Kind: "unit"));
        if (unit?.GetChangeCountDown() is > 0 and var turns)
            effects.Add(new Effect(seen.UnitID, Caption.GetOr($"UnitChangeName_{seen.UnitID}", Caption.Get("UnitChangeName_Default")),
                Caption.GetOr($"UnitChangeInfo_{seen.UnitID}", Caption.Get("UnitChangeInfo_Default")), Turns: turns, Kind: "unit"));
        foreach (Happening.Buffed buff in seen.Buffs)
            effects.Add(new Effect(buff.Buff, Caption.Get($"Buff_Name_{buff.Buff}"), Caption.Get($"Buff_Info_{buff.Buff}"),
                stage.Battle.Rules.Tables.GetBuff(buff.Buff)?.effectType != Buff.EffectType.debuff, buff.Number, buff.Turns,
                GiverOf(unit, buff.Buff)));
        return effects;
    }

    /// <summary>Lists all effects of the game.</summary>
    private void ShowEveryEffect()
    {
        CloseMenu();
        Effects.Show([.. stage.Battle.Rules.Tables.Buffs.Where(static buff => Caption.GetOr($"Buff_Name_{buff.id}", "") != "")
            .Select(static buff =>
            new Effect(
                buff.id, Caption.Get($"Buff_Name_{buff.id}"), Caption.Get($"Buff_Info_{buff.id}"),
                buff.effectType != Buff.EffectType.debuff))]);
        Effects.Show();
    }

    private string GiverOf(Unit? unit, int buff)
    {
        int from = unit?.buffs.FindLast(one => one.id == buff)?.UniqueBattleFieldIDFrom ?? 0;
        if (from <= 0 || from == unit!.UniqueBattleFieldID)
            return "";
        return stage.Battle.GetUnitFromUniqueBattleFeildID(from, includeDead: true, includeSupporter: true) is { } giver
            ? Caption.GetUnitName(giver.UnitID)
            : stage.Visit.Waves?.findCasterName(from) ?? "";
    }

    /// <summary>Shows the acting side above, and its opponents below.</summary>
    private void RefreshOrder()
    {
        hasNews = false;
        GameState.Turn side = stage.ShownTurn;
        bool isOurs = side is GameState.Turn.Player or GameState.Turn.Guest;
        acting.Clear();
        acting.AddRange(stage.Figures.Select(static figure => figure.Unit).Where(unit => unit.Side == side)
            .OrderBy(static unit => unit.ID));
        int next = acting.FindIndex(unit => !unit.IsActived && unit.ID != stage.Input.FocusedUnit?.UniqueBattleFieldID);
        Order.Show(acting.ConvertAll(AsActor), next, acting.FindIndex(unit => unit.ID == stage.Input.FocusedUnit?.UniqueBattleFieldID),
            [.. stage.Figures.Select(static figure => figure.Unit).Where(unit => unit.Side != side && unit.IsFoe == isOurs)
                .OrderBy(static unit => unit.ID).Select(AsActor)]);

        Actor AsActor(SeenUnit unit)
        {
            Unit? real = stage.Battle.GetUnitFromUniqueBattleFeildID(unit.ID, includeDead: true, includeSupporter: false);
            return new Actor(unit.UnitID, unit.Side, unit.HP / (float)Math.Max(1, unit.MaxHP), unit.IsActived && unit.Side == side,
                real is { isBorrowed: true } ? "AccountHeart" : real is { isLeader: true } ? "Crown" : "",
                real is { supportBuffOn: true, supporterUnit: { } partner }
                    && unit.Side == GameState.Turn.Player ? partner.UnitID : -1, unit.Look);
        }
    }

    private void ChooseFromOrder(int place)
    {
        if (!stage.Input.IsListening || stage.Battle.GetUnitFromUniqueBattleFeildID(acting[place].ID, false, false) is not { } unit)
            return;
        // A press on the selected unit deselects it.
        if (unit == stage.Input.FocusedUnit)
        {
            stage.Input.Back();
            return;
        }

        ButtonSFX.Select();
        stage.Input.SelectUnitBypass(unit);
    }

    private void TakeBlessing(int place)
    {
        if (stage.Battle.GetUnitFromUniqueBattleFeildID(acting[place].ID, false, false) is { } unit)
            stage.Input.UseSupportBuff(unit);
    }
}
