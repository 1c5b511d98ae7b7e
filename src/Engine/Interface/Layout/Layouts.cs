namespace Vellmarch.Engine.Interface;

/// <summary>Something whose parts have to be put in place before a picture.</summary>
internal interface ILaidOut
{
    /// <summary>Containers come first, the inner ones before the outer; then anchors, the outer ones first; then lists.</summary>
    (int Kind, int Level) Turn { get; }

    /// <param name="changed">Whether any tree or size, or the window, has changed since the last picture.</param>
    void Settle(bool changed);
}

/// <summary>Has containers, anchors and lists brought up to date before each picture.</summary>
internal static class Layouts
{
    private static readonly List<ILaidOut> Members = [];
    private static (int Tree, int Sizes, int Width, int Height) seen;
    private static bool isSorted;

    static Layouts() => Loop.AddReset(Members.Clear);

    public static void Add(ILaidOut member)
    {
        Members.Add(member);
        isSorted = false;
    }

    public static void Remove(ILaidOut member) => Members.Remove(member);

    public static int LevelOf(SceneObject thing)
    {
        int level = 0;
        for (SceneObject? part = thing.Parent; part != null; part = part.Parent)
            level++;
        return level;
    }

    internal static void Settle()
    {
        (int, int, int, int) now = (SceneObject.TreeVersion, Widget.SizeVersion, Screen.PixelWidth, Screen.PixelHeight);
        bool changed = !isSorted || now != seen;
        if (!isSorted)
            Members.Sort(static (a, b) => a.Turn.CompareTo(b.Turn));
        isSorted = true;
        for (int i = 0; i < Members.Count; i++)
            Settle(Members[i], changed);
        seen = (SceneObject.TreeVersion, Widget.SizeVersion, Screen.PixelWidth, Screen.PixelHeight);
    }

    private static void Settle(ILaidOut member, bool changed)
    {
        try
        {
            member.Settle(changed);
        }
        catch (Exception error)
        {
            Log.Error($"{member.GetType().Name} on '{(member as Component)?.Name}' cannot be laid out", error);
        }
    }
}
