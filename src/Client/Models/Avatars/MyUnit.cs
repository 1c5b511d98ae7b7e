using System.Collections;
using System.Numerics;
using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Models;

/// <summary>The player's figure where it is made: it runs in, stands, and runs out again.</summary>
public sealed class MyUnit : Component
{
    private const string Folder = "Unit/Animation/Sword/";
    private const float Away = 3.3f, RunTime = 1.5f, TurnTime = 0.3f;

    /// <summary>Neither running in nor out.</summary>
    public bool done { get; private set; } = true;

    /// <summary>Stands where it is.</summary>
    public void Stand() => Play("Idle");

    public IEnumerator Show()
    {
        done = false;
        yield return Run(new Vector3(Away, 0, 0), Vector3.Zero, facing: 270);
        Play("Idle");
        yield return Turn(270, 0);
        done = true;
    }

    public IEnumerator Back()
    {
        done = false;
        yield return Turn(0, 90);
        yield return Run(Vector3.Zero, new Vector3(Away, 0, 0), facing: 90);
        done = true;
    }

    private IEnumerator Run(Vector3 from, Vector3 to, float facing)
    {
        Play("Run");
        Object.LocalEulerAngles = new Vector3(0, facing, 0);
        yield return Tween.Value(this, "place", 0, 1, RunTime, part => Object.LocalPosition = Vector3.Lerp(from, to, part));
    }

    private Tween Turn(float from, float to) => Tween.Value(this, "turn", from, to, TurnTime, angle => Object.LocalEulerAngles = new Vector3(0, angle, 0));

    private void Play(string name)
    {
        if (Object.Get<Animator>() is not { } animator)
            return;
        if (!animator.Has(name) && FileManager.LoadAsset<Clip>(Folder + name) is { } clip)
            animator.Add(name, clip);
        animator.Play(name, 0.25f);
    }
}
