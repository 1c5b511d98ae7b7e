namespace Vellmarch.Engine;

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad : IOperation
{
    private readonly IReadOnlyList<Action<Scene>> steps;
    private readonly bool overFrames;
    private int done;

    internal SceneLoad(Scene scene, IReadOnlyList<Action<Scene>> steps, bool onTop, bool overFrames)
    {
        Scene = scene;
        OnTop = onTop;
        this.steps = steps;
        this.overFrames = overFrames;
    }

    public Scene Scene { get; }

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsDone || steps.Count == 0 ? 1 : (float)done / steps.Count;

    internal static SceneLoad Failed => new(new Scene("(none)"), [], false, false) { IsDone = true };

    internal bool OnTop { get; }

    internal bool Begun { get; set; }

    /// <summary>Whether no scene came before it, so that there is nothing to tidy up.</summary>
    internal bool IsFirst { get; set; }

    /// <summary>Builds the next step, or all of them, and tells whether the scene is finished.</summary>
    internal bool BuildOn()
    {
        while (done < steps.Count)
        {
            try
            {
                steps[done](Scene);
            }
            catch (Exception error)
            {
                Log.Error($"A part of the scene '{Scene.Name}' could not be built", error);
            }
            done++;
            if (overFrames)
                break;
        }
        IsDone = done >= steps.Count;
        return IsDone;
    }
}
