using System.Text.Json.Serialization;

namespace Vellmarch.Shared;

/// <summary>A cell of the battle grid, or a plain pair of numbers such as a range.</summary>
public struct Point : IEquatable<Point>
{
    /// <summary>Either field holding this or its negative marks "no cell".</summary>
    public const int Unset = int.MaxValue;

    public int X;
    public int Y;

    public Point(int x, int y) => (X, Y) = (x, y);

    public Point(Point other) => this = other;

    public static Point None => new(-Unset, -Unset);

    [JsonIgnore]
    public readonly int Min => Math.Min(X, Y);

    [JsonIgnore]
    public readonly int Max => Math.Max(X, Y);

    [JsonIgnore]
    public readonly int AbsMin => Math.Min(Abs(X), Abs(Y));

    [JsonIgnore]
    public readonly int AbsMax => Math.Max(Abs(X), Abs(Y));

    [JsonIgnore]
    public readonly bool IsValid => IsSet(X) && IsSet(Y);

    public static bool operator ==(Point a, Point b) => a.X == b.X && a.Y == b.Y;

    public static bool operator !=(Point a, Point b) => !(a == b);

    public static Point operator +(Point a, Point b) => new(unchecked(a.X + b.X), unchecked(a.Y + b.Y));

    public static Point operator -(Point a, Point b) => new(unchecked(a.X - b.X), unchecked(a.Y - b.Y));

    public static Point operator *(Point a, int factor) => new(unchecked(a.X * factor), unchecked(a.Y * factor));

    public static Point operator *(int factor, Point a) => a * factor;

    public void Assign(Point other) => this = other;

    public readonly int SquareDistance(Point other)
    {
        Point d = this - other;
        return unchecked(d.X * d.X + d.Y * d.Y);
    }

    /// <summary>Steps between two cells when only the four straight directions count.</summary>
    public readonly int ManhattanDistance(Point other)
    {
        Point d = this - other;
        return unchecked(Abs(d.X) + Abs(d.Y));
    }

    public readonly bool Equal(Point other) => this == other;

    public readonly bool Equals(Point other) => this == other;

    public override readonly bool Equals(object? obj) => obj is Point other && this == other;

    public override readonly int GetHashCode() => HashCode.Combine(X, Y);

    public override readonly string ToString() => $"({X}, {Y})";

    private static bool IsSet(int value) => value != Unset && value != -Unset;

    // Math.Abs throws for the smallest number, which must stay unchanged here.
    private static int Abs(int value) => value < 0 ? unchecked(-value) : value;
}
