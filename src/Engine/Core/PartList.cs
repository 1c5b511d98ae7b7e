using System.Collections;

namespace Vellmarch.Engine;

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
