using System.Collections;

namespace Vellmarch.Engine;

/// <summary>
/// What lies below an object, as a layout writes it: <c>Children = { new Label(), (title = new Label()) }</c>. Whatever is
/// null is left out, and a list of components is added one by one.
/// </summary>
public sealed class ChildList(SceneObject owner) : IReadOnlyList<SceneObject>
{
    public int Count => owner.Children.Count;

    public SceneObject this[int index] => owner.Children[index];

    public void Add(Component? child) => Add(child?.Object);

    public void Add(SceneObject? child) => child?.Parent = owner;

    public void Add(IEnumerable<Component?> children)
    {
        foreach (Component? child in children)
            Add(child);
    }

    public IEnumerator<SceneObject> GetEnumerator() => owner.Children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>The components of an object, as a layout writes them: <c>Parts = { new LongPress { ... } }</c>.</summary>
public sealed class PartList(SceneObject owner) : IReadOnlyList<Component>
{
    public int Count => owner.Components.Count;

    public Component this[int index] => owner.Components[index];

    public void Add(Component? part)
    {
        if (part != null)
            owner.Add(part);
    }

    public IEnumerator<Component> GetEnumerator() => owner.Components.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>Showing and hiding through one of the components; a layout may leave any of them out, so null is fine.</summary>
public static class ComponentExtensions
{
    public static void Show(this Component? component) => component?.Object.Show();

    public static void Hide(this Component? component) => component?.Object.Hide();

    public static void SetShown(this Component? component, bool shown) => component?.Object.Active = shown;

    /// <summary>Whether its object and everything above it is shown.</summary>
    public static bool IsShown(this Component? component) => component is { Object.ActiveInScene: true };

    public static void SetShown(this SceneObject? thing, bool shown) => thing?.Active = shown;
}
