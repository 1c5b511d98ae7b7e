using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>What takes time on its way from the acting unit to the others: arrows, flasks, falling magic, healing.</summary>
internal sealed class Delivery(SceneController stage)
{
    /// <summary>Seconds between effects on one cell after the other.</summary>
    public const float BetweenTargets = 0.17f;

    private const float BeforeHeal = 0.47f, BetweenHealed = 0.2f, TimeOfShot = 0.12f, LongestWay = 4;

    /// <summary>The model of a single arrow, which archers also hold in their hands.</summary>
    private const string Arrow = "Weapon/411";

    private const float ArrowSize = 1.4f;

    public static float FlightTime(Point from, Point target, bool isThrown) =>
        TimeOfShot * MathF.Sqrt(from.ManhattanDistance(target)) * (isThrown ? 2 : 1);

    /// <summary>Shows an arrow or a flask flying to its target cell.</summary>
    public IEnumerator Shoot(Point from, Point target, bool isThrown)
    {
        if (FX.Spark(isThrown ? "FX/Flask" : "FX/Shot", stage.Field.PlaceOf(from) + ActionCutscene.ChestHigh) is not { } shot)
            yield break;
        SceneObject? arrow = isThrown ? null : FileManager.LoadAsset<Model>(Arrow)?.Build();
        arrow?.Parent = shot;
        arrow?.LocalScale = new Vector3(ArrowSize);
        float time = FlightTime(from, target, isThrown);
        shot.Add(new Flight
        {
            Goal = stage.Field.PlaceOf(target) + ActionCutscene.ChestHigh, Seconds = time, Arc = isThrown ? 0.4f : 0.1f,
        });
        yield return Wait.Seconds(time);
        arrow?.Destroy();
        shot.Get<Effect>()?.StopGiving();
    }

    /// <summary>Lets healing come down on one unit after the other.</summary>
    public void Heal(ShownAction act, IEnumerable<Happening.Struck> healed)
    {
        foreach (Happening.Struck one in healed)
        {
            float delay = act.Healing.Count * BetweenHealed;
            if (stage.FigureOf(one.Unit) is { } figure && act.Healing.TryAdd(one.Unit, Clock.Time + delay + BeforeHeal))
                Tween.After(figure, "heal", delay, () => FX.Spark(EffectOf(act, one), figure.Object.Position));
        }
    }

    /// <summary>Waits until healing has reached a unit.</summary>
    public IEnumerator AwaitHealing(ShownAction act, UnitFigure figure, Happening.Struck healed)
    {
        if (!act.Healing.Remove(healed.Unit, out double arrival))
        {
            FX.Spark(EffectOf(act, healed), figure.Object.Position);
            arrival = Clock.Time + BeforeHeal;
        }
        yield return Wait.Seconds(Math.Max(0, arrival - Clock.Time));
    }

    /// <summary>Shows the skill's effect on one of its cells after the other.</summary>
    public IEnumerator Rain(ShownAction act, string effect)
    {
        // Weapons hit at once; only magic takes time to arrive.
        act.IsRaining = act.Manner == Manner.Magic;
        foreach (Point cell in CellsFor(act).ToArray())
        {
            SceneObject? made = FX.Spark(effect, stage.Field.PlaceOf(cell));
            if (act.IsRaining && stage.FigureAt(cell) is { } figure && !act.OnTheWay.ContainsKey(figure.Unit.ID) && made is not null)
                act.OnTheWay[figure.Unit.ID] = made.GetOrAdd<FXCallback>();
            yield return Wait.Seconds(BetweenTargets);
        }
        act.IsRaining = false;
    }

    /// <summary>Waits until magic has reached a unit.</summary>
    public static IEnumerator AwaitMagic(ShownAction act, UnitFigure figure)
    {
        if (act.IsRaining || act.OnTheWay.ContainsKey(figure.Unit.ID))
            yield return Wait.Until($"{act.Skill.Name} to reach {figure.Name}", () => HasArrived(act, figure.Unit.ID), LongestWay);
    }

    /// <summary>Shows the effect of a skill that lets others act again.</summary>
    public IEnumerator Lead(ShownAction act, string effect)
    {
        foreach (UnitFigure figure in act.Acted.Cells.Select(stage.FigureAt).OfType<UnitFigure>().Distinct().ToArray())
        {
            FX.Spark(effect, figure.Object.Position);
            yield return Wait.Seconds(BeforeHeal);
        }
    }

    /// <summary>Whether a skill has reached a unit, or needs no time to do so.</summary>
    private static bool HasArrived(ShownAction act, int unit) =>
        act.OnTheWay.TryGetValue(unit, out FXCallback? coming) ? !coming || coming.IsHit : !act.IsRaining;

    /// <summary>The cells on which a skill shows its effect: those of its targets, and empty ones if it attacks enemies.</summary>
    private IEnumerable<Point> CellsFor(ShownAction act)
    {
        Unit? acting = stage.UnitOf(act.Acted.Unit);
        bool isOurs = acting?.GetFaction() != Faction.Enemy;
        return act.Acted.Cells.Where(cell => stage.FigureAt(cell) is not { } other
            ? act.Skill.Has(Skill.Usage.Enemy)
            : act.Skill.Has(other.Unit.IsFoe == isOurs ? Skill.Usage.Enemy : Skill.Usage.Teammate));
    }

    private string EffectOf(ShownAction act, Happening.Struck struck) =>
        stage.Battle.Rules.Tables.GetSkill(struck.Skill)?.GetTargetFX(act.Acted.Level) is { Length: > 0 } own ? own
            : act.Skill.GetTargetFX(act.Acted.Level);
}
