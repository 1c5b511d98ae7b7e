using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Legion battles: both legions attack at the same moment, then all hits are shown at once.</summary>
public sealed partial class ActionCutscene
{
    private const float OutOfStep = 0.0252f, VolleyLimit = 1, BetweenNumbers = 0.15f, AfterVolley = 0.5f;

    public IEnumerator Volley(IReadOnlyList<Happening> things)
    {
        yield return End();
        // Commanders attack from outside the field.
        if (things.OfType<Happening.Acted>().Any())
            yield return Attack([.. things.OfType<Happening.Acted>()]);
        foreach (IGrouping<int, Happening.Struck> blows in things.OfType<Happening.Struck>().GroupBy(static blow => blow.Unit))
        {
            if (stage.FigureOf(blows.Key) is not { } figure)
                continue;
            figure.Unit.HP = blows.Last().HP;
            figure.Wound(hurts: true);
            FX.Spark(stage.Battle.Rules.Tables.GetSkill(blows.First().Skill)?.GetHitFX(1) ?? "", figure.Object.Position);
            stage.StartRoutine(TellOneByOne(figure, [.. blows]));
            stage.Refresh(figure);
        }
        yield return Wait.Seconds(AfterVolley);
    }

    /// <summary>Shows all attacks at once: some run at their target, others shoot.</summary>
    private IEnumerator Attack(Happening.Acted[] attacks)
    {
        UnitFigure[] all = [.. stage.Figures];
        foreach (UnitFigure figure in all)
        {
            yield return Wait.Seconds(OutOfStep * Random.Shared.NextSingle());
            figure.Begin(AttackOf(figure.Unit.ID));
            if (Array.Find(attacks, attack => attack.Unit == figure.Unit.ID) is not { Cells.Length: > 0 } attack)
                continue;
            if (stage.Battle.Rules.Tables.GetSkill(attack.Skill) is { Range: > 1 })
                stage.StartRoutine(delivery.Shoot(figure.Unit.Cell, attack.Cell, isThrown: false));
            else
                figure.Lunge(stage.Field.PlaceOf(attack.Cell));
        }
        all.FirstOrDefault()?.SoundHit(isCritical: false);
        yield return Wait.Until("the volley", () => Array.TrueForAll(all, static figure => figure.HasStruck), VolleyLimit);
    }

    private static IEnumerator TellOneByOne(UnitFigure figure, Happening.Struck[] blows)
    {
        foreach (Happening.Struck blow in blows)
        {
            if (!figure)
                yield break;
            Impact.Tell(figure, blow);
            yield return Wait.Seconds(BetweenNumbers);
        }
    }

    private string AttackOf(int unit) => stage.UnitOf(unit)?.Skills is [var equipped, ..] ? equipped.skill.animName : "";
}
