namespace Vellmarch.Client.Stories.Lessons;

/// <summary>
/// Explains something while the player does it, step by step. It begins with its scene, which reports what the
/// player has done.
/// </summary>
public sealed class TutorialSystem : Component
{
    static TutorialSystem() => Loop.AddReset(static () => ins = null);

    /// <summary>The tutorial that began last; null when nothing is being explained.</summary>
    public static TutorialSystem? ins { get; private set; }

    public required TutorialStep[] Step { get; init; }

    public TutorialStep? current { get; private set; }

    /// <summary>Reports an action of the player for which a step may be waiting.</summary>
    public void SendEvent(string name) => current?.SendWaitEvent(name);

    /// <summary>Ends the tutorial, for players who know it already.</summary>
    public void Skip()
    {
        SystemSFX.Play("SFX/System/cancel");
        Destroy();
    }

    protected override void OnCreated()
    {
        foreach (TutorialStep step in Step)
        {
            step.Hide();
            step.Parent = Object;
            step.Skipped = Skip;
        }
    }

    protected override void OnStarted()
    {
        ins = this;
        StartRoutine(Run());
    }

    protected override void OnDestroyed()
    {
        if (ins == this)
            ins = null;
    }

    private IEnumerator Run()
    {
        foreach (TutorialStep step in Step)
        {
            current = step;
            step.Show();
            while (step.Object.Active)
                yield return null;
        }
        Destroy();
    }
}
