using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine;

/// <summary>
/// Something of which many copies are needed: a card, a window, a unit. Copying it calls its maker again, so every copy
/// has parts and references of its own.
/// </summary>
/// <param name="begin">Starts the slow part of making a copy, on another thread; null if there is none.</param>
public sealed class Template(string name, Func<Component> make, Action? begin = null)
{
    public string Name => name;

    /// <summary>Says that a copy will soon be needed.</summary>
    public void Prepare() => begin?.Invoke();

    /// <summary>Makes a copy under a parent, on the parent's layer; without a parent it is loose until it is put somewhere.</summary>
    /// <param name="prepare">Sets the copy up before it is created and shown.</param>
    public SceneObject Copy(SceneObject? parent = null, Action<SceneObject>? prepare = null)
    {
        SceneObject copy = Make();
        copy.Name = name + "(Clone)";
        prepare?.Invoke(copy);
        if (parent != null)
        {
            copy.SetLayer(parent.Layer);
            copy.Parent = parent;
        }
        return copy;
    }

    /// <summary>Makes a copy and returns its component of a type.</summary>
    public T Copy<T>(SceneObject? parent = null) where T : Component =>
        Copy(parent).Get<T>() ?? throw new InvalidOperationException($"The template '{name}' has no {typeof(T).Name}.");

    private SceneObject Make()
    {
        try
        {
            return make().Object;
        }
        catch (Exception error)
        {
            Log.Error($"The template '{name}' is broken", error);
            return StandIns.Widget(name).Object;
        }
    }
}

/// <summary>All templates by their asset path, without regard to case.</summary>
public static class Templates
{
    private static readonly Dictionary<string, Template> Known = new(StringComparer.OrdinalIgnoreCase);

    public static void Register(string path, Func<Component> make, Action? begin = null) =>
        Known[path] = new Template(path[(path.LastIndexOf('/') + 1)..], make, begin);

    /// <summary>The template at a path, or null.</summary>
    public static Template? Find(string path) => Known.GetValueOrDefault(path);
}
