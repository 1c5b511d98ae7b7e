using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Motion;

/// <summary>A person's movement: stances at certain times, with smooth ways between them.</summary>
public sealed class StanceMovement : Movement
{
    private readonly float[] times;
    private readonly Stance[] stances;
    private readonly Flow flow;

    private StanceMovement(float[] times, Stance[] stances, bool loops)
    {
        this.times = times;
        this.stances = stances;
        flow = new Flow(times, [.. stances.Select(stance => Stance.Numbers(ref stance).ToArray())], loops);
    }

    public override void Apply(float time, Anatomy anatomy, Pose pose)
    {
        Stance stance = new();
        flow.Sample(time, Stance.Numbers(ref stance));
        StanceSolver.Solve(stance, anatomy, pose);
    }

    /// <summary>This movement for a rider: hips and legs stay as they sit.</summary>
    public StanceMovement Seated(Stance seat) => new(times, [.. stances.Select(stance => stance with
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
            times.Add(times.Count == 0 ? 0 : times[^1] + after);
            stances.Add(stance);
            return this;
        }

        /// <summary>Marks the moment of the last key.</summary>
        public Script Cue(Cue cue)
        {
            cues.Add((times[^1], cue));
            return this;
        }

        /// <summary>The face from the last key on.</summary>
        public Script Mood(Mood mood)
        {
            moods.Add((times[^1], mood));
            return this;
        }

        public StanceMovement End() => new([.. times], [.. stances], loops)
        {
            Name = name, Length = times[^1], Loops = loops, Cues = cues, Moods = moods,
        };
    }
}
