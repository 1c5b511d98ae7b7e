using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>
/// Works out everything that a kind of creature does from a few postures. The rhythm is that of people: draw back and wait a
/// breath, strike within a tenth of a second, settle; so all fights are equally easy to follow.
/// </summary>
internal abstract class Repertoire
{
    /// <summary>Length of the clips; above 1 for heavy creatures.</summary>
    protected virtual float Pace => 1;

    /// <summary>How far it evades, in cells.</summary>
    protected virtual float Evades => 0.32f;

    public IReadOnlyDictionary<string, Movement> Write()
    {
        Movement[] clips =
        [
            Idle(), Gait("Walk", 0.7f), Gait("Run", 1), Jump(), Wound(), Block(), Dodge(), Dead(), Attack("Atk_0", Strike),
            Attack("Atk_1", Second),
            Cast("Cast"), Cast("Song"), Sit(), Victory(),
        ];
        return clips.ToDictionary(clip => clip.Name);
    }

    /// <summary>The crouch before and after a leap: 0 is at rest, 1 is as low as it gets.</summary>
    protected abstract Posture Low(float much);

    /// <summary>As tall as it gets: proud, calling, or in the air.</summary>
    protected abstract Posture High(float much);

    /// <summary>Thrown back by a blow.</summary>
    protected abstract Posture Struck(float much);

    /// <summary>Drawn back for a blow of its own.</summary>
    protected virtual Posture Drawn(float much) => Low(much).Shift(Bone.Root, 0, 0, -0.14f * much);

    /// <summary>The moment of the blow.</summary>
    protected abstract Posture Strike(float much);

    /// <summary>The moment of the second attack, for tricks.</summary>
    protected virtual Posture Second(float much) => Strike(much);

    /// <param name="bounce">0 lies still.</param>
    protected abstract Posture Fallen(float bounce);

    protected abstract Movement Idle();

    /// <param name="haste">1 when running.</param>
    protected abstract Movement Gait(string name, float haste);

    private Movement Jump() => new Script("Jump").Key(0, Low(0)).Key(0.12f * Pace, Low(1)).Cue(Cue.Jump)
        .Key(0.14f * Pace, High(1).Shift(Bone.Root, 0, 0.04f, 0))
        .Key(0.20f * Pace, High(0.6f)).Key(0.12f * Pace, Low(1)).Cue(Cue.Landing).Key(0.22f * Pace, Low(0)).End();

    private Movement Wound() => new Script("Wound").Key(0, Low(0)).Mood(Mood.Hurt).Key(0.08f, Struck(1)).Key(0.18f * Pace, Struck(0.5f))
        .Key(0.16f * Pace, Low(0.4f))
        .Key(0.20f * Pace, Low(0)).End();

    private Movement Block() => new Script("Block").Key(0, Low(0)).Mood(Mood.Grim).Key(0.10f, Low(0.9f))
        .Key(0.08f, Low(1).Shift(Bone.Root, 0, 0, -0.08f))
        .Key(0.18f * Pace, Low(0.8f)).Key(0.24f * Pace, Low(0)).End();

    private Movement Dodge() => new Script("Dodge").Key(0, Low(0)).Key(0.08f, Low(0.8f)).Cue(Cue.Jump)
        .Key(0.13f * Pace, High(0.6f).Shift(Bone.Root, Evades * 0.8f, 0.10f, -0.06f))
        .Key(0.12f * Pace, Low(0.9f).Shift(Bone.Root, Evades, 0, 0)).Cue(Cue.Landing)
        .Key(0.16f, Low(0.5f).Shift(Bone.Root, Evades, 0, 0)).Key(0.24f * Pace, Low(0)).End();

    private Movement Dead() => new Script("Dead").Key(0, Low(0)).Mood(Mood.Hurt).Key(0.11f, Struck(1.2f)).Mood(Mood.Faint)
        .Key(0.32f * Pace, Fallen(0)).Cue(Cue.Landing)
        .Key(0.09f, Fallen(1)).Key(0.12f, Fallen(0)).End();

    private Movement Attack(string name, Func<float, Posture> strike) => new Script(name).Key(0, Low(0)).Mood(Mood.Grim)
        .Key(0.24f * Pace, Drawn(0.9f)).Cue(Cue.Whoop)
        .Key(0.10f * Pace, Drawn(1)).Mood(Mood.Shout).Key(0.10f * Pace, strike(1)).Cue(Cue.Hit)
        .Key(0.10f * Pace, strike(0.85f))
        .Key(0.14f * Pace, Low(0.5f).Shift(Bone.Root, 0, 0, 0.14f)).Mood(Mood.Calm).Key(0.30f * Pace, Low(0)).End();

    private Movement Cast(string name) => new Script(name).Key(0, Low(0)).Mood(Mood.Blink).Key(0.30f * Pace, Low(0.8f))
        .Key(0.30f * Pace, High(1)).Cue(Cue.Cast)
        .Key(0.18f * Pace, High(1.1f)).Mood(Mood.Shout).Key(0.12f, Low(0.5f)).Cue(Cue.Hit).Mood(Mood.Calm).Key(0.18f, High(0.2f))
        .Key(0.24f * Pace, Low(0)).End();

    private Movement Sit() => new Script("Sit", loops: true).Key(0, Low(0.85f)).Key(1.1f, Low(1)).Key(1.3f, Low(0.85f)).End();

    private Movement Victory() => new Script("Victory").Key(0, Low(0)).Mood(Mood.Joy).Key(0.14f * Pace, Low(0.7f))
        .Key(0.16f * Pace, High(1)).Key(0.16f * Pace, Low(0.6f))
        .Key(0.16f * Pace, High(1)).Key(0.18f * Pace, Low(0.4f)).Key(0.24f, Low(0)).End();
}
