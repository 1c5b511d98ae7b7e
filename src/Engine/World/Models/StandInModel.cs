using System.Numerics;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine.World;

/// <summary>What is shown in place of a broken model: a checkered block of about the size of a person.</summary>
public static class StandInModel
{
    public static Model Make(string name) =>
        new(name, [new ModelPart("(stand-in)", [new ModelSurface(Block(), "", StandIns.Picture(name))])]);

    private static MeshData Block()
    {
        List<MeshVertex> vertices = [];
        List<int> triangles = [];
        foreach (Vector3 normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ,
            -Vector3.UnitZ])
        {
            Vector3 side = new(normal.Y, normal.Z, normal.X), up = Vector3.Cross(normal, side);
            int first = vertices.Count;
            foreach ((int x, int y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            {
                Vector3 corner = normal + side * x + up * y;
                vertices.Add(new MeshVertex
                {
                    Position = new Vector3(0, 0.5f, 0) + corner * new Vector3(0.25f, 0.5f, 0.25f),
                    Normal = normal,
                    Hull = Vector3.Normalize(corner),
                    Color = new Bytes4(255, 255, 255, 255),
                    Uv = new Vector2(x + 1, y + 1) / 2,
                });
            }
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new MeshData([.. vertices], [.. triangles]);
    }
}
