using Vellmarch.Art.World.Faces;
using Vellmarch.Craft.Rig;

namespace Vellmarch.Art.World.Motion;

/// <summary>A person's movement: stances at certain times, with smooth ways between them.</summary>
public sealed class StanceClip : Clip
{
    private readonly float[] times;
    private readonly Stance[] stances;
    private readonly Track track;

    private StanceClip(float[] times, Stance[] stances, bool loops)
    {
        this.times = times;
        this.stances = stances;
        track = new Track(times, [.. stances.Select(stance => Stance.Numbers(ref stance).ToArray())], loops);
    }

    public override void Apply(float time, Skeleton skeleton, Pose pose)
    {
        var stance = new Stance();
        track.Sample(time, Stance.Numbers(ref stance));
        StanceSolver.Solve(stance, skeleton, pose);
    }

    /// <summary>The same movement for somebody in a saddle: hips and legs stay as they sit.</summary>
    public StanceClip Seated(Stance seat) => new(this.times, [.. this.stances.Select(stance => stance with
    {
        Hips = seat.Hips, HipsTurn = seat.HipsTurn, Tumble = seat.Tumble,
        FootR = seat.FootR, FootL = seat.FootL, ToeR = seat.ToeR, ToeL = seat.ToeL,
    })], Loops)
    {
        Name = Name, Length = Length, Loops = Loops, Cues = Cues, Moods = Moods,
    };

    /// <summary>Writes down a clip key by key.</summary>
    public sealed class Script(string name, bool loops = false)
    {
        private readonly List<float> times = [];
        private readonly List<Stance> stances = [];
        private readonly List<(float, Cue)> cues = [];
        private readonly List<(float, Mood)> moods = [];

        /// <param name="after">Seconds since the key before.</param>
        public Script Key(float after, Stance stance)
        {
            this.times.Add(this.times.Count == 0 ? 0 : this.times[^1] + after);
            this.stances.Add(stance);
            return this;
        }

        /// <summary>Marks the moment of the last key.</summary>
        public Script Cue(Cue cue)
        {
            cues.Add((this.times[^1], cue));
            return this;
        }

        /// <summary>The face from the last key on.</summary>
        public Script Mood(Mood mood)
        {
            moods.Add((this.times[^1], mood));
            return this;
        }

        public StanceClip End() => new([.. this.times], [.. this.stances], loops)
        {
            Name = name, Length = this.times[^1], Loops = loops, Cues = cues, Moods = moods,
        };
    }
}
