using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>What a clip does with one joint, as differences from its rest; null leaves that as it is.</summary>
public sealed record JointTrack(string Joint, Track<Quaternion>? Turn, Track<Vector3>? Shift, Track<Vector3>? Stretch);

/// <summary>An event at a moment of a clip: a blow lands, or the face changes.</summary>
public readonly record struct ClipMark(float Time, string Name);

/// <summary>A movement over time. It finds the joints by name and so fits every skeleton that has them.</summary>
public sealed class Clip(string name, float length, IReadOnlyList<JointTrack> tracks)
{
    public string Name => name;

    /// <summary>Length in seconds.</summary>
    public float Length => length;

    public bool Loops { get; init; }

    /// <summary>Events for listeners, in the order of time.</summary>
    public IReadOnlyList<ClipMark> Events { get; init; } = [];

    /// <summary>The faces pulled during the clip, each from its time on.</summary>
    public IReadOnlyList<ClipMark> Moods { get; init; } = [];

    public string MoodAt(float time)
    {
        string mood = "";
        foreach (ClipMark mark in Moods)
            mood = time >= mark.Time ? mark.Name : mood;
        return mood;
    }

    /// <summary>When an event comes; half way through if the clip has none of that name, so that no caller waits in vain.</summary>
    public float TimeOf(string eventName)
    {
        foreach (ClipMark mark in Events)
        {
            if (mark.Name == eventName)
                return mark.Time;
        }
        return length / 2;
    }

    /// <summary>The joints that its tracks move on a skeleton; -1 for those that the skeleton lacks.</summary>
    public int[] JointsOn(Skeleton skeleton) => [.. tracks.Select(track => skeleton.Find(track.Joint))];

    /// <summary>Sets a posture to that of a moment.</summary>
    /// <param name="joints">What <see cref="JointsOn"/> gave for the skeleton of the posture.</param>
    public void Apply(float time, ReadOnlySpan<int> joints, Pose pose)
    {
        pose.Rest();
        for (int i = 0; i < joints.Length; i++)
        {
            if (joints[i] < 0)
                continue;
            JointTrack track = tracks[i];
            ref JointPose joint = ref pose[joints[i]];
            if (track.Turn != null)
                joint.Turn = track.Turn.At(time);
            if (track.Shift != null)
                joint.Shift = track.Shift.At(time);
            if (track.Stretch != null)
                joint.Stretch = track.Stretch.At(time);
        }
    }
}
