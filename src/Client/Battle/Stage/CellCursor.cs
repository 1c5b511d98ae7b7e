using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The cell at which the player points, with the pointer or with the keys.</summary>
public sealed class CellCursor
{
    /// <summary>Where the pointer lay when it last led.</summary>
    private Vector2 pointerAt;

    /// <summary>The cell; null if none is pointed at.</summary>
    public Point? Cell { get; set; }

    /// <summary>Whether the keys have chosen it, and not the pointer.</summary>
    public bool IsByKeys { get; private set; }

    /// <summary>Whether the pointer still rests where it gave the last order. Until it moves or presses, it points at nothing.</summary>
    public bool IsLeft { get; set; }

    /// <summary>Lets the keys lead until the pointer moves.</summary>
    public void TakeKeys() => (IsByKeys, IsLeft, pointerAt) = (true, false, Pointer.Position);

    /// <summary>Whether the pointer leads. A press or a movement gives it the lead again.</summary>
    public bool FollowsPointer()
    {
        if (Pointer.WentDown() || Vector2.Distance(Pointer.Position, pointerAt) > Presses.PointerRests)
            IsByKeys = IsLeft = false;
        if (!IsByKeys && !IsLeft)
            pointerAt = Pointer.Position;
        return !IsByKeys;
    }

    /// <summary>The neighbouring cell in a direction, or over a gap in the ground the nearest one; null at the edge.</summary>
    public static Point? Next(IEnumerable<Point> cells, Point from, Point step) =>
        cells.Select(cell => (Cell: cell, X: cell.X - from.X, Y: cell.Y - from.Y))
            .Select(way => (way.Cell, Ahead: way.X * step.X + way.Y * step.Y, Aside: Math.Abs(way.X * step.Y - way.Y * step.X)))
            .Where(static way => way.Ahead > 0 && way.Aside <= way.Ahead)
            .OrderBy(static way => way.Ahead + 2 * way.Aside).Select(static way => (Point?)way.Cell).FirstOrDefault();
}
