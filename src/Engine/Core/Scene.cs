namespace Vellmarch.Engine;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    private readonly List<SceneObject> roots = [];

    public string Name => name;

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Puts an object into this scene; from then on it lives.</summary>
    public SceneObject Add(SceneObject thing)
    {
        if (thing.Scene == this && thing.Parent is null)
            return thing;
        roots.Add(thing);
        thing.EnterScene(this);
        return thing;
    }

    /// <summary>Puts a component's object into this scene.</summary>
    public T Add<T>(T component) where T : Component
    {
        Add(component.Object);
        return component;
    }

    internal void Remove(SceneObject thing) => roots.Remove(thing);

    internal void Clear()
    {
        foreach (SceneObject root in roots.ToArray())
            root.DestroyNow();
    }
}
