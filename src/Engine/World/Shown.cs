namespace Vellmarch.Engine.World;

/// <summary>The components of a kind that are shown right now, so that drawing and picking need not search the scenes.</summary>
internal static class Shown<T> where T : Component
{
    private static readonly List<T> Members = [];

    public static IReadOnlyList<T> All => Members;

    /// <summary>Called by a component of that kind when it is enabled and disabled.</summary>
    public static void Set(T component, bool shown)
    {
        if (shown)
            Members.Add(component);
        else
            Members.Remove(component);
    }
}
