using System.Collections;
using Vellmarch.Engine;

namespace Vellmarch.Session;

/// <summary>Runs the routines of plain classes, and those that must outlive their page or scene.</summary>
public sealed class CoroutineHub : Component
{
    private static CoroutineHub? instance;

    public new bool IsRunning => this && Enabled;

    public static CoroutineHub GetInstance()
    {
        if (!instance)
        {
            instance = SceneObject.Spawn(nameof(CoroutineHub)).Add<CoroutineHub>();
            instance.Object.KeepAcrossScenes();
        }
        return instance;
    }

    /// <summary>Runs routines side by side, until the last one has ended. Whoever stops this stops them all.</summary>
    public static IEnumerator AtOnce(params IEnumerator?[] parts)
    {
        Routine[] running = [.. parts.OfType<IEnumerator>().Select(part => GetInstance().StartRoutine(part))];
        try
        {
            foreach (Routine part in running)
                yield return part;
        }
        finally
        {
            foreach (Routine part in running)
                part.Stop();
        }
    }

    protected override void OnDestroyed() => instance = instance == this ? null : instance;
}
