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
