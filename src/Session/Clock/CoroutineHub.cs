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

    protected override void OnDestroyed() => instance = instance == this ? null : instance;
}
