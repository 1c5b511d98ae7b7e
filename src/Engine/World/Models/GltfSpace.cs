using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Vellmarch.Engine.World;

/// <summary>
/// Opens glTF files. Our own are written in the game's left-handed space and say so; those from other tools are mirrored
/// along x, which keeps up and front where they are.
/// </summary>
internal readonly record struct GltfSpace(bool Mirrored)
{
    public static (ModelRoot File, GltfSpace Space) Open(byte[] file)
    {
        ModelRoot root = ModelRoot.ParseGLB(new ArraySegment<byte>(file), new ReadSettings { Validation = ValidationMode.TryFix });
        return (root, new GltfSpace(Text(root.Asset.Extras, "handed") != "left"));
    }

    public Vector3 Place(Vector3 place) => Mirrored ? place with { X = -place.X } : place;

    public Quaternion Turn(Quaternion turn) => Mirrored ? turn with { Y = -turn.Y, Z = -turn.Z } : turn;

    public Matrix4x4 Matrix(Matrix4x4 matrix) =>
        Mirrored ? Matrix4x4.CreateScale(-1, 1, 1) * matrix * Matrix4x4.CreateScale(-1, 1, 1) : matrix;

    public static string? Text(JsonNode? extras, string name) =>
        (extras as JsonObject)?[name] is JsonValue value && value.TryGetValue(out string? text) ? text : null;

    public static float? Number(JsonNode? extras, string name) =>
        (extras as JsonObject)?[name] is JsonValue value && value.TryGetValue(out float number) ? number : null;

    public static bool? Flag(JsonNode? extras, string name) =>
        (extras as JsonObject)?[name] is JsonValue value && value.TryGetValue(out bool flag) ? flag : null;
}
