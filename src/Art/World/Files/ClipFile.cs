using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Files;

/// <summary>
/// Writes movements as glTF files: one animation on the nodes of the one skeleton, thirty keys a second without those that a
/// straight line replaces. Its extras hold length, loops, events and moods; events are named as the game waits for them.
/// </summary>
public static class ClipFile
{
    private const float KeysPerSecond = 30;

    /// <summary>How far a key may lie off the line between its neighbours, in cells and in parts of a turn.</summary>
    private const float Tolerance = 0.0012f;

    /// <summary>Works out the joints for one body. Others take over the differences from its rest.</summary>
    /// <param name="name">The file's own name, if it is not the movement's.</param>
    public static byte[] Pack(Movement movement, string? name = null)
    {
        Anatomy anatomy = Build.Female.MakeAnatomy();
        ModelRoot root = GltfFile.Create();
        Node[] bones = GltfFile.AddBones(root, anatomy);
        int count = Math.Max(1, (int)MathF.Ceiling(movement.Length * KeysPerSecond)) + 1;
        float[] times = [.. Enumerable.Range(0, count).Select(i => movement.Length * i / (count - 1))];
        Pose[] poses = [.. times.Select(time =>
        {
            Pose pose = new(Bones.Count);
            // A loop ends where it begins, but asked for its end it would begin anew.
            movement.Apply(movement.Loops ? MathF.Min(time, movement.Length * 0.99999f) : time, anatomy, pose);
            return pose;
        })];

        Animation animation = root.CreateAnimation(name ?? movement.Name);
        for (int i = 0; i < bones.Length; i++)
        {
            Vector3 place = anatomy.Offset((Bone)i);
            Vector4[] turns =
                Steady([.. poses.Select(pose => new Vector4(pose[i].Turn.X, pose[i].Turn.Y, pose[i].Turn.Z, pose[i].Turn.W))]);
            Vector4[] places = [.. poses.Select(pose => new Vector4(place + pose[i].Shift, 0))];
            Vector4[] sizes = [.. poses.Select(pose => new Vector4(pose[i].Stretch, 0))];
            if (Moves(turns, Vector4.UnitW))
                animation.CreateRotationChannel(bones[i], Keys(times, turns, value => new Quaternion(value.X, value.Y, value.Z, value.W)));
            if (Moves(places, new Vector4(place, 0)))
                animation.CreateTranslationChannel(bones[i], Keys(times, places, Xyz));
            if (Moves(sizes, new Vector4(1, 1, 1, 0)))
                animation.CreateScaleChannel(bones[i], Keys(times, sizes, Xyz));
        }
        animation.Extras = new JsonObject
        {
            ["length"] = movement.Length,
            ["loops"] = movement.Loops,
            ["events"] = Marks(movement.Cues.Select(cue => (cue.Time, cue.Cue + "Callback"))),
            ["moods"] = Marks(movement.Moods.Select(mood => (mood.Time, mood.Mood.ToString()))),
        };
        return GltfFile.Pack(root);
    }

    private static Vector3 Xyz(Vector4 value) => new(value.X, value.Y, value.Z);

    private static bool Moves(Vector4[] values, Vector4 rest) => Array.Exists(values, value => Vector4.Distance(value, rest) > Tolerance);

    /// <summary>A turn can be written in two ways; neighbours must use the same one.</summary>
    private static Vector4[] Steady(Vector4[] turns)
    {
        if (turns[0].W < 0)
            turns[0] = -turns[0];
        for (int i = 1; i < turns.Length; i++)
        {
            if (Vector4.Dot(turns[i - 1], turns[i]) < 0)
                turns[i] = -turns[i];
        }
        return turns;
    }

    private static Dictionary<float, T> Keys<T>(float[] times, Vector4[] values, Func<Vector4, T> make)
    {
        Dictionary<float, T> keys = new() { [times[0]] = make(values[0]) };
        for (int from = 0; from < values.Length - 1;)
        {
            int to = from + 1;
            while (to + 1 < values.Length && IsStraight(times, values, from, to + 1))
                to++;
            keys[times[to]] = make(values[to]);
            from = to;
        }
        return keys;
    }

    private static bool IsStraight(float[] times, Vector4[] values, int from, int to)
    {
        for (int i = from + 1; i < to; i++)
        {
            if (Vector4.Distance(Vector4.Lerp(values[from], values[to], (times[i] - times[from]) / (times[to] - times[from])),
                values[i]) > Tolerance)
                return false;
        }
        return true;
    }

    private static JsonArray Marks(IEnumerable<(float Time, string Name)> marks) =>
        [.. marks.Select(JsonNode (mark) => new JsonArray(mark.Time, mark.Name))];
}
