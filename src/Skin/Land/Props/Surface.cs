using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>What surfaces of the landscape have beyond colour: grain and movement in the wind.</summary>
internal static class Surface
{
    /// <summary>Lays a pattern over a part, from above on level faces and from the side on steep ones.</summary>
    public static Solid Grained(this Solid solid, Grain grain, float scale = 1)
    {
        solid.Smooth();
        return solid.Edit((ref MeshVertex v) =>
        {
            v.Finish = v.Finish with { W = (byte)grain };
            v.Uv = (MathF.Abs(v.Normal.Y) > 0.75f ? new Vector2(v.Position.X, v.Position.Z)
                : new Vector2(v.Position.X + v.Position.Z, -v.Position.Y)) * scale / 2;
        });
    }

    /// <summary>The higher a point lies above the root, the more the wind moves it.</summary>
    public static Solid Swaying(this Solid solid, float root, float top, float amount) => solid.Edit((ref MeshVertex v) =>
        v.Finish = v.Finish with { Z = (byte)(255 * amount * Curve.Between(root, top, v.Position.Y)) });

    /// <summary>Darkens the lower side, where less light comes in.</summary>
    public static Solid Grounded(this Solid solid, float dark, float reach) => solid.Edit((ref MeshVertex v) =>
        v.Color = v.Color with { W = (byte)(255 * Curve.Mix(dark, 1, Curve.Smooth(v.Position.Y / reach))) });
}
