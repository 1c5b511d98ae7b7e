using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The player's figure while it is being made: it runs in, turns to the player, and runs out again.</summary>
public sealed class MyUnit : TurnedByHand
{
    private const string Run = "Run", Idle = "Idle", LookAround = "Idle1", Moving = "moving";
    private const float RunTime = 1.5f, TurnTime = 0.25f, Near = 0.16f, Inwards = 270, FadeTime = 0.25f, LongestLook = 6;

    /// <summary>Places relative to the spot on which the figure stands.</summary>
    private static readonly Vector3 Stage = new(0.15f, 0, 0.06f), Outside = new(3.3f, 0, 0.06f);

    /// <summary>Whether the figure is neither running in nor out.</summary>
    public bool done { get; private set; } = true;

    private float Heading
    {
        get;
        set
        {
            field = value;
            Object.LocalEulerAngles = new Vector3(0, value, 0);
        }
    }

    /// <summary>Loads the clips for running and waiting, and lays weapons aside.</summary>
    public void SetupAnim()
    {
        Object.LayWeaponsAside();
        if (Object.Get<Animator>() is not { } animator)
            return;
        foreach (string state in (string[])[Run, "Walk", Idle])
        {
            if (FileManager.LoadBuiltInAsset<Clip>("Unit/Animation/Demo" + state) is { } clip)
                animator.Add(state, clip);
        }
        ModelRoot.SetMiscAnimate(animator, null);
        animator.Play(Run);
    }

    public void RunIn() => StartRoutine(Moving, Show());

    public void RunOut() => StartRoutine(Moving, Back());

    /// <summary>Places the figure out of sight.</summary>
    public void StandAside() => (Object.LocalPosition, Heading) = (Outside, Inwards);

    /// <summary>Lets the figure stand in its place without running in.</summary>
    public void Stand() => StartRoutine(Moving, Linger());

    /// <summary>Runs in and whirls around to face the player.</summary>
    private IEnumerator Show()
    {
        done = false;
        Object.Get<Animator>()?.Play(Run);
        yield return Go(Stage);
        Turn(720, 0.3f).Then(() => done = true);
        if (Object.LocalPosition.LengthSquared() < Near)
            yield return Linger();
    }

    /// <summary>Plays the idle clip, and now and then looks around.</summary>
    private IEnumerator Linger()
    {
        while (Object.Get<Animator>() is { } animator)
        {
            animator.Play(Idle, FadeTime);
            yield return Wait.Seconds(LongestLook * (1 + Random.Shared.NextSingle()));
            animator.Play(LookAround, FadeTime);
            yield return Wait.Seconds(animator[LookAround]?.Clip.Length ?? 0);
        }
    }

    private IEnumerator Back()
    {
        done = false;
        Object.Get<Animator>()?.Play(Run, FadeTime);
        Heading = Object.LocalEulerAngles.Y;
        yield return Turn(-Inwards, TurnTime);
        yield return Go(Outside);
        yield return Turn(Inwards, TurnTime);
        done = true;
    }

    protected override void OnStarted() => MakeTouchable();

    private Tween Go(Vector3 place) => Tween.Value(this, "place", Object.LocalPosition, place, RunTime, at => Object.LocalPosition = at);

    private Tween Turn(float heading, float seconds) => Tween.Value(this, "turn", Heading, heading, seconds, angle => Heading = angle);
}
