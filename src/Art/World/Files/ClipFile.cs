using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using Vellmarch.Art.World.Motion;
using Vellmarch.Craft.Rig;

namespace Vellmarch.Art.World.Files;

/// <summary>Writes a movement as a glTF file: what each joint does, the moments the game waits for, and the faces.</summary>
internal static class ClipFile
{
    private const float StepsPerSecond = 30, LeastTurn = 0.002f, LeastShift = 0.0008f;

    /// <summary>The names by which the game waits for the moments of a clip.</summary>
    private static readonly Dictionary<Cue, string> Events = new()
    {
        [Cue.Hit] = "HitCallback", [Cue.Step] = "StepCallback", [Cue.Landing] = "LandingCallback",
    };

    public static byte[] Pack(Motion.Clip clip, Skeleton skeleton)
    {
        int steps = Math.Max(1, (int)MathF.Ceiling(clip.Length * StepsPerSecond));
        Pose[] poses = new Pose[steps + 1];
        float[] times = new float[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            times[i] = clip.Length * i / steps;
            poses[i] = new Pose();
            clip.Apply(times[i], skeleton, poses[i]);
        }

        (ModelRoot file, Node[] joints) = GltfFile.Begin(skeleton);
        Animation animation = file.CreateAnimation(clip.Name);
        for (int i = 0; i < joints.Length; i++)
        {
            Joint joint = (Joint)i;
            Vector3 rest = joints[i].LocalTransform.Translation;
            if (Thin(times, [.. poses.Select(pose => pose[joint].Turn)], Quaternion.Identity, Quaternion.Slerp, (a, b) => 1 - MathF.Abs(Quaternion.Dot(a, b)) < LeastTurn * LeastTurn) is { } turns)
                animation.CreateRotationChannel(joints[i], turns);
            if (Thin(times, [.. poses.Select(pose => rest + pose[joint].Shift)], rest, Vector3.Lerp, (a, b) => Vector3.Distance(a, b) < LeastShift) is { } places)
                animation.CreateTranslationChannel(joints[i], places);
            if (Thin(times, [.. poses.Select(pose => pose[joint].Stretch)], Vector3.One, Vector3.Lerp, (a, b) => Vector3.Distance(a, b) < LeastShift) is { } scales)
                animation.CreateScaleChannel(joints[i], scales);
        }
        animation.Extras = new JsonObject
        {
            ["length"] = clip.Length,
            ["loops"] = clip.Loops,
            ["events"] = Marks(clip.Cues.Select(cue => (cue.Time, Events.GetValueOrDefault(cue.Cue, cue.Cue + "Callback")))),
            ["moods"] = Marks(clip.Moods.Select(mood => (mood.Time, mood.Mood.ToString()))),
        };
        return GltfFile.Pack(file);
    }

    /// <summary>Leaves out every key that lies on the way between its neighbours; null when nothing moves at all.</summary>
    private static Dictionary<float, T>? Thin<T>(float[] times, T[] values, T rest, Func<T, T, float, T> between, Func<T, T, bool> same)
    {
        if (values.All(value => same(value, rest)))
            return null;
        Dictionary<float, T> keys = new() { [times[0]] = values[0] };
        for (int start = 0, end = 1; end < values.Length; end++)
        {
            bool straight = end + 1 < values.Length && Enumerable.Range(start + 1, end - start).All(i =>
                same(values[i], between(values[start], values[end + 1], (times[i] - times[start]) / (times[end + 1] - times[start]))));
            if (straight)
                continue;
            keys[times[end]] = values[end];
            start = end;
        }
        return keys;
    }

    private static JsonArray Marks(IEnumerable<(float Time, string Name)> marks) =>
        [.. marks.Select(mark => (JsonNode)new JsonArray(mark.Time, mark.Name))];
}
