using System.Numerics;
using Vellmarch.Art.World.Faces;
using Vellmarch.Craft.Rig;
using Vellmarch.Craft.Shapes;

namespace Vellmarch.Art.World.Motion;

/// <summary>An animal's movement: joints that turn, shift and stretch from key to key.</summary>
public sealed class JointClip : Clip
{
    private const int Parts = 9;

    private readonly Track track;
    private readonly Joint[] joints;

    private JointClip(Track track, Joint[] joints)
    {
        this.track = track;
        this.joints = joints;
    }

    public override void Apply(float time, Skeleton skeleton, Pose pose)
    {
        Span<float> numbers = stackalloc float[this.joints.Length * Parts];
        this.track.Sample(time, numbers);
        pose.Rest();
        for (int i = 0; i < this.joints.Length; i++)
        {
            ReadOnlySpan<float> n = numbers.Slice(i * Parts, Parts);
            pose[this.joints[i]] = new JointPose(Angles.Turn(n[0], n[1], n[2]), new Vector3(n[3], n[4], n[5]), Vector3.One
                + new Vector3(n[6], n[7], n[8]));
        }
    }

    /// <summary>How joints differ from their rest at one key.</summary>
    public sealed class Posture
    {
        internal readonly Dictionary<Joint, (Vector3 Turn, Vector3 Shift, Vector3 Stretch)> Joints = [];

        /// <summary>Degrees: forward, to the right, rolled against the clock as the being sees it from behind.</summary>
        public Posture Turn(Joint joint, float x, float y = 0, float z = 0)
        {
            Joints[joint] = At(joint) with { Turn = new Vector3(x, y, z) };
            return this;
        }

        /// <summary>Turns a joint and its twin on the other side alike.</summary>
        public Posture TurnPair(Joint right, float x, float y = 0, float z = 0) => Turn(right, x, y, z).Turn(Vellmarch.Craft.Rig.Joints.Mirror(right), x, -y, -z);

        public Posture Shift(Joint joint, float x, float y, float z)
        {
            Joints[joint] = At(joint) with { Shift = new Vector3(x, y, z) };
            return this;
        }

        /// <summary>Grows a joint and all behind it: 0 leaves it, 0.5 makes it half as large again.</summary>
        public Posture Stretch(Joint joint, float x, float y, float z)
        {
            Joints[joint] = At(joint) with { Stretch = new Vector3(x, y, z) };
            return this;
        }

        private (Vector3 Turn, Vector3 Shift, Vector3 Stretch) At(Joint joint) => Joints.GetValueOrDefault(joint);
    }

    public sealed class Script(string name, bool loops = false)
    {
        private readonly List<(float Time, Posture Posture)> keys = [];
        private readonly List<(float, Cue)> cues = [];
        private readonly List<(float, Mood)> moods = [];

        private float Now => keys.Count == 0 ? 0 : keys[^1].Time;

        /// <param name="after">Seconds since the key before.</param>
        public Script Key(float after, Posture posture)
        {
            keys.Add((keys.Count == 0 ? 0 : Now + after, posture));
            return this;
        }

        public Script Cue(Cue cue)
        {
            cues.Add((Now, cue));
            return this;
        }

        public Script Mood(Mood mood)
        {
            moods.Add((Now, mood));
            return this;
        }

        public Clip End()
        {
            Joint[] joints = [.. keys.SelectMany(key => key.Posture.Joints.Keys).Distinct()];
            float[][] numbers = [.. keys.Select(key => joints.SelectMany(joint =>
            {
                (Vector3 turn, Vector3 shift, Vector3 stretch) = key.Posture.Joints.GetValueOrDefault(joint);
                return new[] { turn.X, turn.Y, turn.Z, shift.X, shift.Y, shift.Z, stretch.X, stretch.Y, stretch.Z };
            }).ToArray())];
            return new JointClip(new Track([.. keys.Select(key => key.Time)], numbers, loops), joints)
            {
                Name = name, Length = Now, Loops = loops, Cues = cues, Moods = moods,
            };
        }
    }
}
