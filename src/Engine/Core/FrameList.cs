using System.Reflection;

namespace Vellmarch.Engine;

/// <summary>What components are asked to do in each frame.</summary>
internal enum FrameStep
{
    Update,
    Animate,
    LateUpdate,
}

/// <summary>The components that are called in each frame, in the order in which they were shown.</summary>
internal sealed class FrameList
{
    private static readonly Dictionary<(Type, string), bool> Known = [];

    private readonly List<Component?> members = [];
    private readonly Dictionary<Component, int> places = [];
    private int gaps;

    /// <summary>Whether a component overrides a method. Most do nothing in each frame and need not be called.</summary>
    public static bool Overrides(Component component, string method)
    {
        Type type = component.GetType();
        if (!Known.TryGetValue((type, method), out bool found))
        {
            found = type.GetMethod(
                method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
            Known[(type, method)] = found;
        }
        return found;
    }

    public void Add(Component component)
    {
        if (places.TryAdd(component, members.Count))
            members.Add(component);
    }

    public void Remove(Component component)
    {
        if (!places.Remove(component, out int place))
            return;
        members[place] = null;
        gaps++;
    }

    public void Run(FrameStep step)
    {
        Close();
        // Components that are added meanwhile are first called in the next frame.
        int count = members.Count;
        for (int i = 0; i < count; i++)
        {
            if (members[i] is { HasStarted: true } component)
                component.Take(step);
        }
    }

    private void Close()
    {
        if (gaps == 0)
            return;
        members.RemoveAll(static member => member is null);
        gaps = 0;
        for (int i = 0; i < members.Count; i++)
            places[members[i]!] = i;
    }
}
