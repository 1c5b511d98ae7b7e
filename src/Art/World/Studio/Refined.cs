using System.Numerics;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>Smoother copies for close views.</summary>
internal static class Refined
{
    /// <summary>How far new points follow the curve that the normals suggest; 1 would make everything look inflated.</summary>
    private const float Roundness = 0.8f;

    /// <summary>
    /// Cuts every triangle into four and rounds them. Hard edges stay as they are: if their two sides were rounded
    /// differently, they would tear. The solid must be in its final posture.
    /// </summary>
    public static Solid Make(Solid solid)
    {
        bool[] soft = FindSoft(solid);
        Solid fine = solid.Copy();
        fine.Triangles.Clear();
        Dictionary<(int, int), int> middles = [];
        for (int i = 0; i < solid.Triangles.Count; i += 3)
        {
            int a = solid.Triangles[i], b = solid.Triangles[i + 1], c = solid.Triangles[i + 2];
            int ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
            fine.Triangles.AddRange([a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca]);
        }
        return fine;

        int Middle(int from, int to)
        {
            (int, int) key = from < to ? (from, to) : (to, from);
            if (!middles.TryGetValue(key, out int index))
            {
                middles[key] = index = fine.Vertices.Count;
                fine.Vertices.Add(Between(solid.Vertices[from], solid.Vertices[to], soft[from], soft[to]));
            }
            return index;
        }
    }

    /// <summary>A corner is soft if the surface has only one normal at its place.</summary>
    private static bool[] FindSoft(Solid solid)
    {
        Dictionary<Vector3, Vector3?> normals = [];
        foreach (MeshVertex vertex in solid.Vertices)
        {
            bool known = normals.TryGetValue(vertex.Position, out Vector3? normal);
            normals[vertex.Position] = !known || (normal is { } other && Vector3.Dot(other, vertex.Normal) > 0.999f) ? vertex.Normal : null;
        }
        return [.. solid.Vertices.Select(vertex => normals[vertex.Position] is not null)];
    }

    private static MeshVertex Between(in MeshVertex a, in MeshVertex b, bool softA, bool softB)
    {
        Vector3 straight = (a.Position + b.Position) / 2;
        Vector3 onA = softA ? straight - a.Normal * Vector3.Dot(straight - a.Position, a.Normal) : straight;
        Vector3 onB = softB ? straight - b.Normal * Vector3.Dot(straight - b.Position, b.Normal) : straight;
        return a with
        {
            Position = Vector3.Lerp(straight, (onA + onB) / 2, Roundness),
            Normal = Vector3.Normalize(a.Normal + b.Normal),
            Hull = (a.Hull + b.Hull) / 2,
            Color = Average(a.Color, b.Color),
            Finish = Average(a.Finish, b.Finish),
            Uv = (a.Uv + b.Uv) / 2,
        };
    }

    private static Bytes4 Average(Bytes4 a, Bytes4 b) =>
        new((byte)((a.X + b.X) / 2), (byte)((a.Y + b.Y) / 2), (byte)((a.Z + b.Z) / 2), (byte)((a.W + b.W) / 2));
}
