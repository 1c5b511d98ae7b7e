using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Motion;

/// <summary>An animal's movement: joints that turn, shift and stretch from key to key.</summary>
public sealed class JointMovement : Movement
{
    private const int Parts = 9;

    private readonly Flow flow;
    private readonly Bone[] bones;

    private JointMovement(Flow flow, Bone[] bones)
    {
        this.flow = flow;
        this.bones = bones;
    }

    public override void Apply(float time, Anatomy anatomy, Pose pose)
    {
        Span<float> numbers = stackalloc float[bones.Length * Parts];
        flow.Sample(time, numbers);
        pose.Rest();
        for (int i = 0; i < bones.Length; i++)
        {
            ReadOnlySpan<float> n = numbers.Slice(i * Parts, Parts);
            pose.At(bones[i]) = new JointPose(Angles.FromDegrees(n[0], n[1], n[2]), new Vector3(n[3], n[4], n[5]), Vector3.One
                + new Vector3(n[6], n[7], n[8]));
        }
    }

    /// <summary>How joints differ from their rest at one key.</summary>
    public sealed class Posture
    {
        internal readonly Dictionary<Bone, (Vector3 Turn, Vector3 Shift, Vector3 Stretch)> Bones = [];

        /// <summary>Degrees: forward, to the right, rolled against the clock as the being sees it from behind.</summary>
        public Posture Turn(Bone joint, float x, float y = 0, float z = 0)
        {
            Bones[joint] = At(joint) with { Turn = new Vector3(x, y, z) };
            return this;
        }

        /// <summary>Turns a joint and its twin on the other side alike.</summary>
        public Posture TurnPair(Bone right, float x, float y = 0, float z = 0) => Turn(right, x, y, z)
            .Turn(Rig.Bones.Mirror(right), x, -y, -z);

        public Posture Shift(Bone joint, float x, float y, float z)
        {
            Bones[joint] = At(joint) with { Shift = new Vector3(x, y, z) };
            return this;
        }

        /// <summary>Grows a joint and all behind it: 0 leaves it, 0.5 makes it half as large again.</summary>
        public Posture Stretch(Bone joint, float x, float y, float z)
        {
            Bones[joint] = At(joint) with { Stretch = new Vector3(x, y, z) };
            return this;
        }

        private (Vector3 Turn, Vector3 Shift, Vector3 Stretch) At(Bone joint) => Bones.GetValueOrDefault(joint);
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

        public Movement End()
        {
            Bone[] joints = [.. keys.SelectMany(key => key.Posture.Bones.Keys).Distinct()];
            float[][] numbers = [.. keys.Select(key => joints.SelectMany(joint =>
            {
                (Vector3 turn, Vector3 shift, Vector3 stretch) = key.Posture.Bones.GetValueOrDefault(joint);
                return new[] { turn.X, turn.Y, turn.Z, shift.X, shift.Y, shift.Z, stretch.X, stretch.Y, stretch.Z };
            }).ToArray())];
            return new JointMovement(new Flow([.. keys.Select(key => key.Time)], numbers, loops), joints)
            {
                Name = name, Length = Now, Loops = loops, Cues = cues, Moods = moods,
            };
        }
    }
}
