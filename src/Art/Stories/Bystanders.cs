using System.Numerics;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.Stories;

/// <summary>Beings who stand on a map while a story is told there. Places count in cells, turns in degrees from +z towards +x.</summary>
internal static class Bystanders
{
    /// <param name="above">How far over the ground.</param>
    public static Func<MapPlan, Solid> One(Func<int, Solid> make, float x, float z, float turn, float above = 0) =>
        plan => Stand(make(0), plan, new Vector2(x, z), turn).Move(0, above, 0);

    /// <summary>One behind the other, from corner to corner of a path. They look at where it begins.</summary>
    public static Func<MapPlan, Solid> Queue(Func<int, Solid> make, float apart, params Vector2[] path) => plan =>
    {
        Solid queue = new();
        int count = 0;
        float next = 0;
        for (int i = 1; i < path.Length; i++)
        {
            Vector2 way = path[i] - path[i - 1];
            float length = way.Length(), turn = float.RadiansToDegrees(MathF.Atan2(-way.X, -way.Y));
            for (; next < length; next += apart)
                queue.Add(Stand(make(count++), plan, path[i - 1] + way * next / length, turn));
            next -= length;
        }
        return queue;
    };

    /// <summary>A hill that has got up. Its face is only painted in portraits, so it looks away from the viewer.</summary>
    public static Solid Hill(int seed) => Shoulder.Make().Parts[0].Solid.Turn(0, 7 * (seed % 3), 0).Scale(0.8f);

    private static Solid Stand(Solid being, MapPlan plan, Vector2 place, float turn) =>
        being.Turn(0, turn, 0).Move(place.X, plan.Height((int)place.X, (int)place.Y), place.Y);
}
