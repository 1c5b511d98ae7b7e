namespace Vellmarch.Engine.Interface;

/// <summary>Has all anchors and containers brought up to date before each picture in which something has changed.</summary>
internal static class Layouts
{
    private static readonly List<(int Level, Container Container)> Containers = [];
    private static readonly List<(int Level, Anchor Anchor)> Anchors = [];
    private static int treeVersion, sizeVersion;
    private static (int, int) screenSize;
    private static bool isSorted;

    static Layouts()
    {
        Loop.Add(FramePhase.Settle, Settle);
        Loop.AddReset(Containers.Clear);
        Loop.AddReset(Anchors.Clear);
    }

    public static void Add(Container container) => Add(Containers, container);

    public static void Add(Anchor anchor) => Add(Anchors, anchor);

    public static void Remove(Container container) => Containers.RemoveAll(entry => entry.Container == container);

    public static void Remove(Anchor anchor) => Anchors.RemoveAll(entry => entry.Anchor == anchor);

    private static void Add<T>(List<(int, T)> list, T component) where T : Component
    {
        int level = 0;
        for (SceneObject? part = component.Object; part != null; part = part.Parent)
            level++;
        list.Add((level, component));
        isSorted = false;
    }

    private static void Settle()
    {
        if (!isSorted)
        {
            // The size of an outer container follows from the inner ones; an anchor's place from those around it.
            Containers.Sort(static (a, b) => b.Level.CompareTo(a.Level));
            Anchors.Sort(static (a, b) => a.Level.CompareTo(b.Level));
        }
        bool changed = !isSorted || screenSize != (Screen.PixelWidth, Screen.PixelHeight) || treeVersion != SceneObject.TreeVersion || sizeVersion != Widget.SizeVersion;
        isSorted = true;
        screenSize = (Screen.PixelWidth, Screen.PixelHeight);
        for (int i = 0; i < Containers.Count; i++)
            Containers[i].Container.Settle(changed);
        for (int i = 0; i < Anchors.Count; i++)
            Anchors[i].Anchor.Apply();
        (treeVersion, sizeVersion) = (SceneObject.TreeVersion, Widget.SizeVersion);
    }
}
