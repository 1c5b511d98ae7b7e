using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using static Vellmarch.Skin.Numbers;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>What is seen and heard of a hit at the moment when it lands.</summary>
internal sealed class Impact(SceneController stage)
{
    private const float UsualSize = 34, CriticalSize = 52, NoteSize = 17;

    /// <summary>The colours of damage and of healing, which must be easy to tell apart.</summary>
    public static readonly Color Harm = Palette.Paper, Health = Color.Hex("7DFFA8");

    private static readonly Color Critical = Color.Hex("FF8A3C");

    /// <param name="isDeadly">Whether the unit falls from it.</param>
    public void Show(UnitFigure figure, Happening.Struck struck, ShownAction act, bool isDeadly)
    {
        stage.ShowPassive(struck.By, struck.PassiveOfActor);
        stage.ShowPassive(struck.Unit, struck.PassiveOfTarget);
        if (struck.Damage != 0 && act.IsBurst && BattleInfo.IsHarm(struck.Result))
            stage.Hud.Combo.UpdateCount(struck.Damage);
        figure.Unit.HP = struck.HP;
        figure.Unit.ChasePoint = struck.ChasePoint;
        Tell(figure, struck);
        if (struck.Result == BattleResult.Flee)
        {
            if (!act.Evading.Remove(struck.Unit))
                figure.Dodge();
        }
        else if (struck.Result == BattleResult.Block)
        {
            if (!act.Evading.Remove(struck.Unit))
                figure.Block();
            figure.SoundBlock();
            stage.View.Shake();
        }
        else if (BattleInfo.IsHarm(struck.Result))
        {
            Wound(figure, struck, act, isDeadly);
        }
        Glitter(figure, struck, act);
        stage.Refresh(figure);
    }

    /// <summary>Shows the result of a hit over the unit, as a number or a word. Buffs are shown separately.</summary>
    public static void Tell(UnitFigure figure, Happening.Struck struck)
    {
        if (struck.Result == BattleResult.Heal)
            figure.Say("+" + Written(struck.Damage), Health, UsualSize);
        else if (struck.Result is BattleResult.Flee or BattleResult.Block or BattleResult.Immune)
            figure.Say(Caption.Get($"BattleResult_{struck.Result}"), Palette.Mist);
        else if (BattleInfo.IsHarm(struck.Result))
            figure.Say(
                struck.Result == BattleResult.SuddenDeath ? Caption.Get("SuddenDeath") : Written(struck.Damage),
                struck.IsCritical ? Critical : Harm, struck.IsCritical ? CriticalSize : UsualSize);
    }

    private void Wound(UnitFigure figure, Happening.Struck struck, ShownAction act, bool isDeadly)
    {
        // A partner has no figure on the field, so the target's sound is used.
        (stage.FigureOf(struck.By) ?? stage.FigureOf(struck.Unit))?.SoundHit(struck.IsCritical);
        int size = act.Figure?.Unit.Size ?? 1;
        stage.View.Shake(MathF.Sqrt(size));
        if (size > 1 && struck.Hit == 0)
            FX.Spark("FX/Thud", act.Figure!.Object.Position);
        bool isFirst = struck.Hit == 0 && !act.Acted.IsFollowing;
        foreach ((string why, bool isStrong) in
            isFirst ? HitReasons.Of(stage.Battle.Rules, struck.Element, struck.Terrain, struck.Class) : [])
            figure.Say(why, isStrong ? Palette.Gleam : Palette.Mist, NoteSize);
        if (act.Manner == Manner.Blow)
            act.Figure?.Hold();
        figure.Wound(hurts: struck.Damage > 0, isDeadly);
        if (struck.CounterBuff >= 0)
            FX.Spark("extFX0/SkillCounterTrigger", figure.Object.Position);
    }

    private void Glitter(UnitFigure figure, Happening.Struck struck, ShownAction act)
    {
        bool isHarm = BattleInfo.IsHarm(struck.Result);
        Vector3 chest = figure.Object.Position + new Vector3(0, figure.Height / 2, 0);
        if (figure.Unit.Size > 1 && act.Figure is { } actor)
        {
            // The sparks would be inside of somebody so large. Whoever heals themselves has them on the viewer's side.
            Vector3 side = actor == figure ? -stage.View.Camera.Object.Forward : actor.Object.Position - figure.Object.Position;
            chest += Vector3.Normalize(side with { Y = 0 }) * (figure.Unit.Size / 2f);
            if (isHarm)
            {
                figure.Rock(actor.Object.Position);
                FX.Spark("FX/Thud", figure.Object.Position);
            }
        }
        if (isHarm || struck.Result == BattleResult.Heal)
            FX.Spark(EffectOf(struck, act), chest);
        if (struck.IsCritical)
            FX.Spark("FX/Hit/Critical", chest);
        FX.Spark(struck.ExtraFX, figure.Object.Position);
    }

    private string EffectOf(Happening.Struck struck, ShownAction act) => act.Acted.As == Role.Partner
        ? Caption.Get("DefenderBuffHitFX") is { Length: > 0 } own ? own : "FX/Hit/Hit1"
        : stage.Battle.Rules.Tables.GetSkill(struck.Skill)?.GetHitFX(act.Acted.Level) ?? "";
}
