using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The order of the units, and the forecast of the selected skill.</summary>
public sealed partial class OrderHud
{
    private readonly BattleInfo preview = new(), jointPreview = new();
    private bool hasNews = true;

    /// <summary>The units in the order panel: the acting side, then its opponents.</summary>
    private List<SeenUnit> order = [];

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
        int joint = main is not null && others.Count == 1 && !unit.IsFriendly(main) ? ShowWhoJoinsIn(unit, from, main, skill) : 0;
        // Before the blow, only those count who take part in it.
        foreach (UnitFigure aside in stage.Input.IsTargetKept ? stage.Figures : [])
        {
            if (!aside.Panel.JoinsIn && aside.Unit.ID != unit.UniqueBattleFieldID
                && !others.Any(other => other.UniqueBattleFieldID == aside.Unit.ID))
                aside.Panel.IsAside = true;
        }
        foreach (Unit other in others)
        {
            if (stage.FigureOf(other.UniqueBattleFieldID) is not { } figure)
                continue;
            BattleLogic.Foretold told = Foretell(unit, from, other, equipped, skill, figure.Panel);
            if (other != main)
                continue;
            // The number for the main target stands in the forecast beside it.
            figure.Panel.Forecast = "";
            ShowForecast(unit, other, skill, told, joint, figure);
        }
    }

    /// <summary>Shows over a unit, in short, what a skill would do to it.</summary>
    /// <param name="from">The cell from which the other one would act.</param>
    public void Foretell(Unit unit, Point from, Unit other, EquipSkill equipped)
    {
        if (stage.FigureOf(other.UniqueBattleFieldID) is { } figure)
            Foretell(unit, from, other, equipped, equipped.GetAffectSkill(unit, from, other.gridPos), figure.Panel);
    }

    private BattleLogic.Foretold Foretell(Unit unit, Point from, Unit other, EquipSkill equipped, Skill skill, UnitPanel panel)
    {
        BattleLogic.Foretold told = stage.Battle.Rules.Foretell(unit, from, other, equipped.Lv, skill, preview);
        if (preview.Result == BattleResult.Heal)
        {
            int healed = Healed(other, told);
            panel.Foretell(other.HP + healed, healed > 0 ? $"+{Short(healed)}" : "");
        }
        else if (Hurts(skill))
            panel.Foretell(
                other.HP - told.Value * skill.Hits, $"-{Short(told.Value)}" + (skill.Hits > 1 ? $" x{skill.Hits}" : ""));
        panel.WouldBeChased = !unit.IsFriendly(other) && other.CheckBeChased(skill.TargetChaseDesc) && unit.CheckCanChase();
        return told;
    }

    /// <summary>Skills for friends alone, such as letting somebody act again, have no damage to foretell.</summary>
    private bool Hurts(Skill skill) => preview.isDealingDamage && skill.Has(Skill.Usage.Enemy);

    /// <summary>The health that a unit gets from a heal, which may be able to give more.</summary>
    private static int Healed(Unit unit, BattleLogic.Foretold told) => Math.Min(told.Value, unit.MaxHP - unit.HP);

    private static string Short(int value) => value > 10000 ? $"{value / 1000}K" : $"{value}";

    /// <param name="joint">The damage that allies may add.</param>
    private void ShowForecast(Unit unit, Unit other, Skill skill, BattleLogic.Foretold told, int joint, UnitFigure figure)
    {
        bool isHeal = preview.Result == BattleResult.Heal;
        if (!isHeal && !Hurts(skill))
        {
            int[] buffs = stage.Battle.Rules.Tables.BuffsOf(skill);
            if (buffs.Length == 0)
                return;
            // A skill that only gives buffs lists them.
            Forecast.Show(buffs.Select(static buff => (Caption.GetBuffName(buff),
                Buff.GetBuff(buff)?.effectType != Buff.EffectType.debuff)).ToArray());
        }
        else
        {
            List<(string, bool)> why =
                [.. HitReasons.Of(stage.Battle.Rules, preview.ElementResult, preview.TerrainResult, preview.ClassesResult)];
            string chances = isHeal ? "" : Caption.Get("Battle_chances", $"{told.Hits}", $"{told.Critical}");
            int all = isHeal ? Healed(other, told) : told.Value * skill.Hits, after = other.HP + (isHeal ? all : -all);
            if (isHeal && all < told.Value)
                why.Add((Caption.Get("Battle_healsMore", Written(told.Value)), false));
            if (joint > 0)
                why.Add((Caption.Get(after > 0 && after <= joint ? "Battle_jointFells" : "Battle_joint", Written(joint)), true));
            if (!isHeal && after > 0 && told.Counters > 0)
                why.Add((Caption.Get(
                    told.Answer < unit.HP ? "Battle_counters" : "Battle_countersFell",
                    $"{(told.Counters * told.Hits + 99) / 100}", Written(told.Answer), stage.Battle.NameOf(unit)), false));
            if (!isHeal && after <= 0 && stage.Battle.Rules.MaySpareLife(other, told.Value, skill.Hits))
                why.Add((Caption.Get("Battle_maySurvive"), false));
            Forecast.Show(
                all, Caption.Get(isHeal ? "Battle_heals" : after > 0 ? "Battle_damages" : other.isProp ? "Battle_breaks" : "Battle_fells"),
                Share(other.HP), Share(after), after > 0 ? Caption.Get("Battle_left", Written(after)) : "", chances, why);
        }
        Forecast.Stand(
            figure.Object, figure.Height, figure.BoxIn(stage.View.Camera).Width, stage.View.Camera,
            [
                .. stage.Figures.Select(one => one.BoxIn(stage.View.Camera)), .. stage.WordsInTheAir, .. Bars,
                .. About.IsShown() ? (Box[])[About.WorldBox] : [],
            ]);
        Forecast.Show();

        float Share(int health) => Math.Clamp(health / (float)Math.Max(1, other.MaxHP), 0, 1);
    }

    /// <summary>Marks the allies that may join in an attack.</summary>
    /// <returns>The damage that they would do.</returns>
    private int ShowWhoJoinsIn(Unit unit, Point from, Unit target, Skill skill)
    {
        List<(Unit Unit, Skill Skill)> joining = stage.Battle.Rules.ProbeComboAttackers(unit, from, target, skill);
        foreach ((Unit friend, _) in joining)
            stage.FigureOf(friend.UniqueBattleFieldID)?.Panel.JoinsIn = true;
        return stage.Battle.Rules.ForetellJoint(unit, joining, target, skill, jointPreview);
    }

    /// <summary>Shows the acting side above, and its opponents below.</summary>
    private void RefreshOrder()
    {
        hasNews = false;
        GameState.Turn side = stage.ShownTurn;
        bool isOurs = side is GameState.Turn.Player or GameState.Turn.Guest;
        SeenUnit[] units = [.. stage.Figures.Select(static figure => figure.Unit).Where(static unit => !unit.IsProp)
            .OrderBy(static unit => unit.ID)];
        List<SeenUnit> acting = [.. units.Where(unit => unit.Side == side)];
        List<SeenUnit> following = [.. units.Where(unit => unit.Side != side && unit.IsFoe == isOurs)];
        order = [.. acting, .. following];
        int next = acting.FindIndex(unit => !unit.IsActived && unit.ID != stage.Input.FocusedUnit?.UniqueBattleFieldID);
        Order.Show(acting.ConvertAll(AsActor), next, acting.FindIndex(unit => unit.ID == stage.Input.FocusedUnit?.UniqueBattleFieldID),
            following.ConvertAll(AsActor));

        Actor AsActor(SeenUnit unit)
        {
            Unit? real = stage.UnitOf(unit.ID);
            return new Actor(
                unit.UnitID, unit.Side, unit.Side == side && unit.Side == GameState.Turn.Player ? NameOf(unit.ID) : "",
                unit.HP / (float)Math.Max(1, unit.MaxHP), unit.IsActived && unit.Side == side,
                real is { isBorrowed: true } ? "AccountHeart" : real is { isLeader: true } ? "Crown" : "",
                real is { supportBuffOn: true, supporterUnit: { } partner }
                    && unit.Side == GameState.Turn.Player ? (partner.UnitID, stage.Battle.NameOf(partner)) : null, unit.Look);
        }
    }

    private void ChooseFromOrder(int place) => Choose(order[place]);

    private void Choose(SeenUnit seen)
    {
        if (stage.Input.Postpones(() => Choose(seen)) || !stage.Input.IsListening
            || seen is { IsActived: true, Side: GameState.Turn.Player }
            || stage.Battle.GetUnitFromUniqueBattleFeildID(seen.ID, false, false) is not { } unit)
            return;
        // A press on the selected unit deselects it. One that the game has just selected is meant to be taken, not sent away.
        if (unit == stage.Input.FocusedUnit && !stage.Input.IsOffered)
        {
            if (!Pointer.IsSecondClick)
                stage.Input.Back();
            return;
        }
        ButtonSFX.Select();
        stage.Input.SelectUnitBypass(unit);
    }

    private void TakeBlessing(int place)
    {
        if (stage.Battle.GetUnitFromUniqueBattleFeildID(order[place].ID, false, false) is { } unit)
            stage.Input.UseSupportBuff(unit);
    }
}
