using Vellmarch.Shared;

namespace Vellmarch.Battle.Computer;

/// <summary>Scores for the cells to which a unit could go; less is better.</summary>
public static class EnemyAI
{
    /// <summary>The score of a line with an obstacle in it.</summary>
    private const int Blocked = 9999;

    /// <summary>The distance beside the line at which a cell gets a worse score.</summary>
    private const int Aside = 3;

    /// <summary>Rates a distance. Too near is better than too far: beyond the best distance the whole distance counts.</summary>
    private static int CalculateScoreAdv(int distance, int optimalDist) => distance > optimalDist ? distance : optimalDist - distance;

    /// <summary>The distance of a cell from the end of a path, measured along it.</summary>
    public static int CalculateScoreAdvPath(Point target, List<Point> path, int optimalDist)
    {
        (int nearest, int least) = (0, int.MaxValue);
        for (int i = 0; i < path.Count && least > 0; i++)
        {
            if (path[i].ManhattanDistance(target) is var distance && distance < least)
                (nearest, least) = (i, distance);
        }
        return CalculateScoreAdv(path.Count - nearest + least, optimalDist);
    }

    /// <summary>Rates a cell for a skill that acts in a straight line.</summary>
    public static int CalculateScoreWithLineAE(Board board, Point moveTarget, Point skillTarget, int optimalDist)
    {
        Point way = moveTarget - skillTarget;
        if (way.X != 0 && way.Y != 0)
            return Math.Min(Math.Abs(way.X), Math.Abs(way.Y)) + Math.Abs(Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) - Aside) + Aside;
        Point step = new(Math.Sign(way.X), Math.Sign(way.Y));
        for (Point cell = skillTarget + step; cell != moveTarget && step != default; cell += step)
        {
            if (!board.IsOpen(cell))
                return Blocked;
        }
        return Math.Abs(optimalDist - moveTarget.ManhattanDistance(skillTarget));
    }

    /// <summary>The cells around another one, on the map or not.</summary>
    public static IEnumerable<Point> GetRawPosInRange(Point origin, int max, int min)
    {
        for (int x = -max; x <= max; x++)
        {
            for (int y = Math.Abs(x) - max; y <= max - Math.Abs(x); y++)
            {
                if (Math.Abs(x) + Math.Abs(y) >= min)
                    yield return origin + new Point(x, y);
            }
        }
    }
}
