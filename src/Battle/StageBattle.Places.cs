using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

namespace Vellmarch.Battle;

/// <summary>Finds free cells on the field.</summary>
public partial class StageBattle
{
    /// <summary>The nearest free cell around another one; null when there is none.</summary>
    /// <param name="middle">Where to look.</param>
    /// <param name="maxRad">How far; -1 for the whole map.</param>
    /// <param name="minRad">The smallest distance; 0 if the cell itself will do.</param>
    /// <param name="unit">The unit to place, since big ones need more room; without one any free cell will do.</param>
    public Point? GetVacantCellAroundPos(Point middle, int maxRad = -1, int minRad = 0, Unit? unit = null)
    {
        if (!Board.IsInside(middle))
            return null;
        field.Place(Units, props);
        if (minRad == 0 && IsVacant(middle, unit))
            return middle;
        int most = maxRad < 1 ? Board.Width + Board.Depth : maxRad;
        for (int radius = Math.Max(1, minRad); radius <= most; radius++)
        {
            for (int x = 0; x <= radius; x++)
            {
                int y = radius - x;
                foreach (Point way in (ReadOnlySpan<Point>)[new(x, y), new(-x, -y), new(-x, y), new(x, -y)])
                {
                    if (IsVacant(middle + way, unit))
                        return middle + way;
                }
            }
        }
        return null;
    }

    private bool IsVacant(Point cell, Unit? unit) =>
        unit is null ? Board.IsOpen(cell) && field.GetUnit(cell) is null : !field.WillCollide(cell, unit);
}
