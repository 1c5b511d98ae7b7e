using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Motion;

/// <summary>A movement over time. It can be asked for any moment and fits any body.</summary>
public abstract class Movement
{
    public required string Name { get; init; }

    public required float Length { get; init; }

    public bool Loops { get; init; }

    public IReadOnlyList<(float Time, Cue Cue)> Cues { get; init; } = [];

    /// <summary>The faces pulled during the clip, each from its time on.</summary>
    public IReadOnlyList<(float Time, Mood Mood)> Moods { get; init; } = [];

    public abstract void Apply(float time, Anatomy anatomy, Pose pose);

    public Mood MoodAt(float time)
    {
        Mood mood = Mood.Calm;
        foreach ((float from, Mood next) in Moods)
            mood = time >= from ? next : mood;
        return mood;
    }

    /// <summary>When a cue comes; half way through if the clip has none, so that no caller waits for it in vain.</summary>
    public float TimeOf(Cue cue)
    {
        foreach ((float time, Cue found) in Cues)
        {
            if (found == cue)
                return time;
        }
        return Length / 2;
    }
}
