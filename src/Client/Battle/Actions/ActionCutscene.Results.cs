using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>What an action leads to: hits, shoves, new units, zones, songs, and other forms.</summary>
public sealed partial class ActionCutscene
{
    /// <summary>The seconds that all hits of one skill take, and one more swing of the weapon.</summary>
    private const float Burst = 1.2f, Swing = 0.18f;

    /// <summary>Shows a unit being hit, or dodging.</summary>
    public IEnumerator Strike(Happening.Struck struck)
    {
        yield return Land();
        if (stage.FigureOf(struck.Unit) is not { } figure || exchange is not { Action: var act } all)
            yield break;
        yield return Delivery.AwaitMagic(act, figure);
        if (act.Manner == Manner.Heal)
            yield return delivery.AwaitHealing(act, figure, struck);
        else if (struck.Hit > act.PacedHit)
            yield return SwingAgain(act, figure, struck.Hit);
        if (act.Figure is { } actor && actor != figure && figure.Unit is { Row: not { noTurn: true }, Size: 1 })
            figure.Face(actor.Object.Position);
        bool isHarm = BattleInfo.IsHarm(struck.Result), isDeadly = isHarm && ahead.IsDeadly(struck);
        if (isDeadly)
            (all.LastFall, Victor) = (Clock.Time + UnitFigure.FallTime, struck.By);
        impact.Show(figure, struck, act, isDeadly);
        stage.Speech.Hear(struck);
        // What several get without a blow is told at once, with the last of them.
        if (isHarm && struck.Damage != 0)
            stage.Note(all.TakeKept(struck.Unit));
        else if (!ahead.Blows(struck).Any())
            stage.Note(all.TakeKept());
        yield return Wait.Seconds(Delivery.BetweenTargets);
    }

    /// <summary>Waits for the next hit of a skill that has several. Weapons are swung once more for it.</summary>
    private static IEnumerator SwingAgain(ShownAction act, UnitFigure target, int hit)
    {
        act.PacedHit = hit;
        float pause = Math.Max(0, Burst / act.Skill.Hits - Delivery.BetweenTargets), swing = Math.Min(pause, Swing);
        yield return Wait.Seconds(pause - swing);
        if (swing > 0 && act is { Manner: Manner.Blow, Figure: { } figure })
        {
            figure.Begin(act.Skill.animName, IsShot(act.Skill) ? null : target, swing);
            yield return figure.UntilStruck(StrikeLimit);
        }
        else
        {
            yield return Wait.Seconds(swing);
        }
    }

    /// <summary>Shows a unit knocked back by the next hit, or charging with it.</summary>
    public IEnumerator Push(Happening.Pushed pushed)
    {
        if (pushed.IsCharge && exchange is not null)
        {
            exchange.Action.Charge = pushed.Cell;
            yield break;
        }
        yield return Land();
        if (stage.FigureOf(pushed.Unit) is not { } figure || exchange is null)
            yield break;
        yield return Delivery.AwaitMagic(exchange.Action, figure);
        figure.Slide(pushed.Cell);
    }

    /// <summary>Shows a zone spreading from its middle.</summary>
    public IEnumerator LayZone(Happening.ZoneLaid zone)
    {
        yield return Land();
        yield return stage.Zones.Spread(zone.Id, zone.Zone, zone.Middle, zone.Cells);
    }

    /// <summary>Shows the arrival of a summoned unit.</summary>
    public IEnumerator Call(Happening.Entered entered)
    {
        yield return Land();
        string effect = exchange?.Action is { } act ? act.Skill.GetTargetFX(act.Acted.Level) : "";
        if (FX.Spark(effect, stage.Field.PlaceOf(entered.Cell)) is { } light)
        {
            FXCallback callback = light.GetOrAdd<FXCallback>();
            yield return Wait.Until("somebody who was called", () => !callback || callback.IsHit, callback.LimitTime);
        }
        stage.Appear(entered)?.Arrive();
        yield return Wait.Seconds(Delivery.BetweenTargets);
    }

    /// <summary>Shows the start of a song, which continues after the exchange.</summary>
    public IEnumerator Sing(Happening.SongBegan began)
    {
        // Whoever hears it looks forward to it before it begins.
        stage.Speech.Hear(began);
        Song.Begin(began);
        yield return Land();
        if (exchange is not null)
            Song.Stir(exchange.Action.Acted.Cells.Select(stage.FigureAt).OfType<UnitFigure>().Distinct());
    }

    /// <summary>Shows a unit changing into another form, or back.</summary>
    public IEnumerator UnitChangeAction(Happening.Changed changed)
    {
        yield return End();
        if (stage.FigureOf(changed.Unit) is not { } figure)
            yield break;
        Darken(LeftByOthers);
        yield return Wait.Seconds(AfterDark);
        stage.View.Zoom([figure.Object.Position], BlowShare);
        yield return Wait.Seconds(BeforeStrike);
        // Changing back uses the same effects.
        UnitChangeData? data = (changed.IsBack ? ClientData.GetUnitData(changed.Kind) : figure.Unit.Row)?.change;
        FX.Spark(data?.FXName ?? "", figure.Object.Position);
        yield return Wait.Seconds((data?.firstFXAnimationTime ?? 0) / 1000f);
        stage.Change(figure, changed)?.Arrive();
        yield return Wait.Seconds((data?.lastFXAnimationTime ?? 0) / 1000f);
        stage.View.ZoomBack();
        FX.LightScene(LightTime);
        yield return Wait.Seconds(AfterLight);
    }
}
