using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine;

/// <summary>The loaded scenes, and those that can be loaded by name or number.</summary>
public static class Scenes
{
    private static readonly List<(string Name, IReadOnlyList<Action<Scene>> Steps)> Known = [];
    private static readonly List<Scene> Loaded = [];
    private static readonly Queue<SceneLoad> Asked = new();

    /// <summary>The objects that stay when other scenes are loaded.</summary>
    public static Scene Kept { get; private set; } = new("(kept)");

    /// <summary>Where new root objects go.</summary>
    public static Scene Active { get; private set; } = new("(none)");

    /// <summary>Called after the active scene has changed, with the names of the old and the new one.</summary>
    public static event Action<string, string>? ActiveChanged;

    public static int Count => Known.Count;

    /// <summary>
    /// Makes a scene known. Its steps build it; a scene that takes long has several, so that it can be loaded over as many
    /// frames. The number of a scene is its place in the order of registration.
    /// </summary>
    public static void Register(string name, params IReadOnlyList<Action<Scene>> steps)
    {
        int known = Known.FindIndex(scene => scene.Name == name);
        if (known >= 0)
            Known[known] = (name, steps);
        else
            Known.Add((name, steps));
    }

    /// <summary>Loads a scene with the next frame, alone or on top of the others. Unknown names only give a line in the log.</summary>
    public static SceneLoad Load(string name, bool onTop = false) => Ask(name, onTop, overFrames: false);

    public static SceneLoad Load(int number, bool onTop = false) => Load(NameOf(number), onTop);

    /// <summary>The name of a scene by its number.</summary>
    public static string NameOf(int number) => number >= 0 && number < Known.Count ? Known[number].Name : $"number {number}";

    /// <summary>Loads a scene over several frames, one step each.</summary>
    public static SceneLoad LoadSlowly(string name, bool onTop = false) => Ask(name, onTop, overFrames: true);

    internal static IEnumerable<SceneObject> AllRoots() =>
        Loaded.Append(Active).Append(Kept).Distinct().SelectMany(scene => scene.Roots.ToArray());

    internal static void SwitchIfAsked()
    {
        while (Asked.TryPeek(out SceneLoad? load))
        {
            if (!load.Begun)
                Begin(load);
            bool built = load.BuildOn();
            if (!built)
                return;
            Asked.Dequeue();
            if (!load.OnTop)
                Pictures.ForgetScene();
            if (!load.IsFirst)
                Host.TidyUp();
        }
    }

    internal static void Reset()
    {
        Asked.Clear();
        foreach (Scene scene in Loaded.Append(Active).Append(Kept).Distinct().ToArray())
            scene.Clear();
        Loaded.Clear();
        Active = new Scene("(none)");
        Kept = new Scene("(kept)");
        ActiveChanged = null;
    }

    private static SceneLoad Ask(string name, bool onTop, bool overFrames)
    {
        int known = Known.FindIndex(scene => scene.Name == name);
        if (known < 0)
        {
            Log.Error($"There is no scene '{name}'.");
            return SceneLoad.Failed;
        }
        SceneLoad load = new(new Scene(name), Known[known].Steps, onTop, overFrames);
        Asked.Enqueue(load);
        return load;
    }

    private static void Begin(SceneLoad load)
    {
        (load.Begun, load.IsFirst) = (true, Loaded.Count == 0);
        if (load.OnTop)
        {
            Loaded.Add(load.Scene);
            return;
        }
        foreach (Scene old in Loaded.Append(Active).Distinct().ToArray())
            old.Clear();
        Loaded.Clear();
        Loaded.Add(load.Scene);
        Activate(load.Scene);
    }

    private static void Activate(Scene next)
    {
        string before = Active.Name;
        Active = next;
        Guarded.Tell($"The change to the scene '{next.Name}' could not be handled", ActiveChanged, listener => listener(before, next.Name));
    }
}
