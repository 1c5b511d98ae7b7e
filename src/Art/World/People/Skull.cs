using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>The shape of the head, and places on it where hair, hats and ears sit.</summary>
public static class Skull
{
    public static readonly Vector3 Middle = new(0, 0.893f, 0);

    public static readonly Vector3 Radii = new(0.216f, 0.222f, 0.206f);

    private const float FaceMiddle = 0.853f;
    private const float FaceSize = 0.372f;

    /// <summary>A place over the head. 0 degrees around is the face, 90 the right ear; 90 degrees up is the crown.</summary>
    /// <param name="lift">Distance from the skin, as a part of the head's radius.</param>
    public static Vector3 At(float around, float up, float lift = 0)
    {
        (float sinAround, float cosAround) = MathF.SinCos(Angles.Radians(around));
        (float sinUp, float cosUp) = MathF.SinCos(Angles.Radians(up));
        return Middle + new Vector3(sinAround * cosUp, sinUp, cosAround * cosUp) * Radii * (1 + lift);
    }

    /// <summary>A cover over the head, down to an edge given in degrees for the front, the sides and the back.</summary>
    public static Solid Shell(float lift, float front, float side, float back) => Shell(lift, around =>
    {
        float ahead = MathF.Cos(Angles.Radians(around));
        return ahead > 0 ? Curve.Mix(side, front, Curve.Smooth(ahead)) : Curve.Mix(side, back, -ahead);
    });

    /// <param name="edge">How high the edge lies, for each direction from -180 to 180 degrees.</param>
    public static Solid Shell(float lift, Func<float, float> edge)
    {
        const int Sides = 14, Rows = 4;
        Vector3[][] rings = new Vector3[Rows + 2][];
        for (int row = 0; row < rings.Length; row++)
        {
            rings[row] = new Vector3[Sides];
            for (int k = 0; k < Sides; k++)
            {
                float around = 180 - 360f * k / Sides;
                float up = Curve.Mix(edge(around), 90, MathF.Max(0, row - 1) / (float)Rows);
                // The first ring turns inward and hides under the edge.
                rings[row][k] = At(around, up, row == 0 ? -0.04f : lift);
            }
        }
        return Form.Wrap(rings, closed: false);
    }

    /// <summary>A band around the head.</summary>
    public static Solid Band(float low, float high, float lift)
    {
        const int Sides = 16;
        Vector3[][] rings = new Vector3[4][];
        for (int row = 0; row < 4; row++)
        {
            rings[row] = new Vector3[Sides];
            for (int k = 0; k < Sides; k++)
                rings[row][k] = At(90 - 360f * k / Sides, row < 2 ? low : high, row is 0 or 3 ? 0 : lift);
        }
        return Form.Wrap(rings, closed: false);
    }

    public static Solid Make(Color skin)
    {
        // From the chin to the crown: full cheeks, a small chin, a round top.
        ReadOnlySpan<(float Y, float Wide, float Deep, float Forward)> rings =
        [
            (-0.224f, 0, 0, 0.050f), (-0.214f, 0.060f, 0.055f, 0.046f), (-0.186f, 0.126f, 0.112f, 0.034f),
            (-0.140f, 0.178f, 0.158f, 0.018f), (-0.080f, 0.206f, 0.186f, 0.007f), (-0.010f, 0.216f, 0.200f, 0),
            (0.060f, 0.210f, 0.200f, 0), (0.125f, 0.182f, 0.178f, 0), (0.178f, 0.130f, 0.130f, 0), (0.210f, 0.070f, 0.070f, 0),
            (0.222f, 0, 0, 0),
        ];
        Cut[] cuts = new Cut[rings.Length];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = Cut.At(Middle.Y + rings[i].Y, rings[i].Wide, rings[i].Deep, rings[i].Forward);
        return Face(Form.Tower(16, cuts).Paint(skin).Tie(Bone.Head), new Vector3(0, FaceMiddle, 0), FaceSize);
    }

    /// <summary>Lets a round surface carry a painted face on its front side.</summary>
    public static Solid Face(Solid head, Vector3 middle, float size) => head.Smooth(180).Edit((ref MeshVertex v) =>
    {
        Vector3 from = v.Position - middle;
        v.Uv = new Vector2(0.5f + from.X / size, 0.5f - from.Y / size);
        v.Finish = v.Finish with { W = from.Z > 0.08f * size ? (byte)255 : (byte)0 };

        // A face must not be cut in half by its own shade, so it catches light as if it were flatter and tilted up.
        float front = Curve.Between(-0.13f, 0.32f, from.Z / size);
        v.Normal = Vector3.Normalize(Vector3.Lerp(v.Normal, new Vector3(v.Normal.X * 0.8f, 0.30f, 0.8f), front * 0.8f));
    });
}
