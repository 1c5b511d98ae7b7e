using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace Vellmarch.Engine.World;

/// <summary>
/// Reads clips from glTF files. The joints of the file are at rest where its nodes stand; a clip keeps only the differences,
/// so that it fits bodies of other proportions.
/// </summary>
public static class ClipReader
{
    private const float StepsPerSecond = 30;

    /// <summary>Reads all clips of a file.</summary>
    /// <exception cref="Exception">The file is broken; its message says how.</exception>
    public static IReadOnlyList<Clip> ReadAll(byte[] file)
    {
        (ModelRoot root, GltfSpace space) = GltfSpace.Open(file);
        return [.. root.LogicalAnimations.Select(animation => Read(animation, space))];
    }

    /// <summary>The clip that is named like the file, or its first; null when it has none.</summary>
    public static Clip? Read(string path, byte[] file)
    {
        IReadOnlyList<Clip> clips = ReadAll(file);
        string name = Path.GetFileNameWithoutExtension(path);
        return clips.FirstOrDefault(clip => clip.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) ?? clips.FirstOrDefault();
    }

    private static Clip Read(Animation animation, GltfSpace space)
    {
        JsonNode? extras = animation.Extras;
        List<JointTrack> tracks = [];
        foreach (Node node in animation.Channels.Select(channel => channel.TargetNode).Where(node => node != null).Distinct())
        {
            (Vector3 scale, Quaternion turn, Vector3 place) =
                (node.LocalTransform.Scale, Quaternion.Inverse(node.LocalTransform.Rotation), node.LocalTransform.Translation);
            tracks.Add(new JointTrack(node.Name ?? "",
                Read(animation.FindRotationChannel(node)?.GetRotationSampler(), value => space.Turn(turn * value), Track.Of),
                Read(animation.FindTranslationChannel(node)?.GetTranslationSampler(), value => space.Place(value - place), Track.Of),
                Read(animation.FindScaleChannel(node)?.GetScaleSampler(), value => value / scale, Track.Of)));
        }
        float length = GltfSpace.Number(extras, "length") ?? animation.Duration;
        return new Clip(animation.Name ?? "", length, tracks)
        {
            // A loop without any length would never come to the next frame.
            Loops = length > 1 / StepsPerSecond && GltfSpace.Flag(extras, "loops") == true,
            Events = Marks(extras, "events"),
            Moods = Marks(extras, "moods"),
        };
    }

    private static Track<T>? Read<T>(IAnimationSampler<T>? sampler, Func<T, T> turn, Func<float[], T[], Track<T>> make)
    {
        if (sampler is null)
            return null;
        List<(float Time, T Value)> keys = [];
        if (sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE)
        {
            // Curves become short straight lines; the difference is invisible, and reading them stays simple.
            float last = sampler.GetCubicKeys().Max(key => key.Key);
            SharpGLTF.Animations.ICurveSampler<T> curve = sampler.CreateCurveSampler();
            int steps = Math.Max(1, (int)MathF.Ceiling(last * StepsPerSecond));
            keys.AddRange(Enumerable.Range(0, steps + 1).Select(i => (last * i / steps, curve.GetPoint(last * i / steps))));
        }
        else
        {
            bool jumps = sampler.InterpolationMode == AnimationInterpolationMode.STEP;
            foreach ((float time, T value) in sampler.GetLinearKeys())
            {
                if (jumps && keys.Count > 0)
                    keys.Add((MathF.BitDecrement(time), keys[^1].Value));
                keys.Add((time, value));
            }
        }
        return keys.Count == 0 ? null : make([.. keys.Select(key => key.Time)], [.. keys.Select(key => turn(key.Value))]);
    }

    private static ClipMark[] Marks(JsonNode? extras, string name) =>
        (extras as JsonObject)?[name] is not JsonArray list ? []
            : [.. list.Select(mark => new ClipMark(mark![0]!.GetValue<float>(), mark[1]!.GetValue<string>())).OrderBy(mark => mark.Time)];
}
