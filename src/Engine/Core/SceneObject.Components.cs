namespace Vellmarch.Engine;

/// <summary>The components of an object and how to find them.</summary>
public sealed partial class SceneObject
{
    private readonly List<Component> components = [];

    public IReadOnlyList<Component> Components => components;

    /// <summary>Adds a component. On a shown object it is created and enabled inside the call.</summary>
    public T Add<T>() where T : Component, new()
    {
        T component = Component.MakeOn<T>(this);
        Welcome(component);
        return component;
    }

    /// <summary>Takes over a component that was made by itself, together with nothing else of its own object.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.MoveTo(this);
        Welcome(component);
        return component;
    }

    /// <summary>The first component of that type, also by base type or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in components)
        {
            if (component is T found && component.IsAlive)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest component of that type on the object itself or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (SceneObject? part = this; part != null; part = part.parent)
        {
            if (part.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first component of that type on the object itself or below it.</summary>
    public T? GetBelow<T>(bool hiddenToo = false) where T : class => GetAllBelow<T>(hiddenToo).FirstOrDefault();

    /// <summary>All components of that type on the object itself and below it, depth first.</summary>
    public IEnumerable<T> GetAllBelow<T>(bool hiddenToo = false) where T : class
    {
        if (!hiddenToo && !active)
            yield break;
        foreach (Component component in components)
        {
            if (component is T found && component.IsAlive)
                yield return found;
        }
        foreach (SceneObject child in children)
        {
            foreach (T found in child.GetAllBelow<T>(hiddenToo))
                yield return found;
        }
    }

    internal void AddSilently(Component component) => components.Add(component);

    internal void Forget(Component component) => components.Remove(component);

    private void Welcome(Component component)
    {
        TreeVersion++;
        if (!ActiveInScene)
            return;
        component.Create();
        component.Wake();
    }

    private void Create()
    {
        foreach (Component component in components.ToArray())
            component.Create();
    }

    private void EnableComponents()
    {
        foreach (Component component in components.ToArray())
        {
            if (ActiveInScene)
                component.Wake();
        }
    }
}
