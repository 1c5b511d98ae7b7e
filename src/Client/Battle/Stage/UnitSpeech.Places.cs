using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Where bubbles hang, so that they hide as little as possible.</summary>
public sealed partial class UnitSpeech
{
    /// <summary>
    /// What a hidden cell costs a bubble's place, a mark on it, a step away from the speaker, and a panel under the tail; a hidden unit
    /// costs 1.
    /// </summary>
    private const float CellWeight = 0.08f, MarkWeight = 0.12f, StepWeight = 0.5f, TailWeight = 0.4f;

    /// <summary>What the player is about to do must not be hidden.</summary>
    private ForecastPanel? Forecast => (stage.Hud as OrderHud)?.Forecast;

    /// <summary>Finds the place beside a speaker where a bubble hides least.</summary>
    private (bool IsLeft, float Lift) FindRoom(Popup bubble, UnitFigure speaker)
    {
        Vector2 head = WorldAnchor.ToInterface(stage.View.Camera, speaker.Object.Position + new Vector3(0, speaker.Height, 0));
        // The names above the words need room as well.
        float step = bubble.Taken.Height;
        (bool IsLeft, float Lift)[] places =
        [
            .. new[] { 0, step, 1.7f * step, -step }.SelectMany(lift => new[] { (head.X > 0, lift), (head.X <= 0, lift) }),
        ];
        List<Box> bars = [.. Bars];
        if (Forecast.IsShown())
            bars.Add(Forecast!.WorldBox);
        Vector2[] cells = [.. stage.Field.Cells.Select(cell => See(stage.Field.PlaceOf(cell)))],
            marks = [.. stage.Marks.GetPlaces().Select(See)];
        return places.MinBy(place =>
        {
            Box room = bubble.RoomBeside(head, place.IsLeft, place.Lift);
            // The tail leads over the panels of others.
            Vector2 root = new(room.Center.X, room.Bottom);
            Box tail = Box.Between(Vector2.Min(head, root), Vector2.Max(head, root));
            return Hides(room) + StepWeight * Math.Abs(place.Lift) / step
                + TailWeight * stage.Figures.Count(other => other != speaker && tail.Overlaps(other.Panel.WorldBox));
        });

        Vector2 See(Vector3 place) => WorldAnchor.ToInterface(stage.View.Camera, place);

        // Other bubbles and numbers must stay readable, and the bars would hide this one. Units should be seen.
        float Hides(Box room) => 4 * bars.Count(room.Overlaps)
            + 4 * bubbles.Count(other => other.Bubble != bubble && room.Overlaps(other.Bubble.Taken))
            + 3 * stage.WordsInTheAir.Count(room.Overlaps)
            + stage.Figures.Where(other => other != speaker && room.Overlaps(other.BoxIn(stage.View.Camera)))
                .Sum(other => IsInvolved(other) ? 6 : 1)
            + CellWeight * cells.Count(room.Contains) + MarkWeight * marks.Count(room.Contains)
            + (Screen.Visible.Join(room) == Screen.Visible ? 0 : 2);
    }

    /// <summary>The panels that would hide a bubble.</summary>
    private IEnumerable<Box> Bars => stage.Hud.Victory.IsShown() ? [stage.Hud.Victory.Taken]
        : stage.Hud.Hint.Text == "" ? stage.Hud.Bars : stage.Hud.Bars.Append(stage.Hud.Hint.WorldBox);

    private bool HidesAction(Popup bubble, UnitFigure speaker) => action is not null
        && stage.Figures.Any(other => other != speaker && IsInvolved(other) && bubble.Taken.Overlaps(other.BoxIn(stage.View.Camera)));

    /// <summary>Whether a unit takes part in the running action, which has to be seen.</summary>
    private bool IsInvolved(UnitFigure figure) => action is not null
        && (figure.Unit.ID == action.Unit || figure.Unit.Covers(action.Cell) || action.Cells.Any(figure.Unit.Covers));
}
