using System.Numerics;
using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>All shown widgets in the order in which they cover each other. It is worked out again when a tree has changed.</summary>
internal static class DrawOrder
{
    /// <summary>A widget with the nearest ones above it in the tree: the one whose alpha counts and the one that clips.</summary>
    public readonly record struct Entry(Widget Widget, int Above, Panel? ClippedBy);

    private sealed class Group
    {
        public readonly List<(int Depth, int Order, int Entry, Group? Inner)> Items = [];
    }

    private static readonly List<Entry> Tree = [];
    private static readonly List<int> Drawn = [];
    private static readonly List<Group> Groups = [];
    private static int groupsUsed, version = -1;

    /// <summary>Parents before their children.</summary>
    public static ReadOnlySpan<Entry> InTree
    {
        get
        {
            Refresh();
            return CollectionsMarshal.AsSpan(Tree);
        }
    }

    /// <summary>Places in <see cref="InTree"/>, from the one that everything covers to the one in front.</summary>
    public static ReadOnlySpan<int> FromBack
    {
        get
        {
            Refresh();
            return CollectionsMarshal.AsSpan(Drawn);
        }
    }

    /// <summary>The touchable widget in front at a point of the interface.</summary>
    /// <param name="except">Left out together with everything below it.</param>
    public static Widget? Find(Vector2 point, int layers = -1, SceneObject? except = null)
    {
        ReadOnlySpan<Entry> tree = InTree;
        ReadOnlySpan<int> drawn = FromBack;
        for (int i = drawn.Length - 1; i >= 0; i--)
        {
            Entry entry = tree[drawn[i]];
            Widget widget = entry.Widget;
            if (widget is { Touchable: true, IsAlive: true, IsDrawn: true } && (1 << widget.Object.Layer & layers) != 0
                && widget.IsHitAt(point) && entry.ClippedBy?.Shows(point) != false && !widget.Object.IsWithin(except))
                return widget;
        }
        return null;
    }

    /// <summary>The alpha of a widget together with that of all above it.</summary>
    internal static float AlphaOf(Entry entry)
    {
        float alpha = entry.Widget.Alpha;
        for (int above = entry.Above; above >= 0; above = Tree[above].Above)
            alpha *= Tree[above].Widget.Alpha;
        return alpha;
    }

    private static void Refresh()
    {
        if (version == SceneObject.TreeVersion)
            return;
        version = SceneObject.TreeVersion;
        Tree.Clear();
        Drawn.Clear();
        groupsUsed = 0;
        Group ground = NewGroup(), top = NewGroup();
        foreach (SceneObject root in Scenes.AllRoots())
            Collect(root, -1, null, ground, top);
        Flatten(ground);
        Flatten(top);
    }

    private static void Collect(SceneObject thing, int above, Panel? clippedBy, Group group, Group top)
    {
        if (!thing.ActiveInScene)
            return;
        for (int i = 0; i < thing.Components.Count; i++)
        {
            if (thing.Components[i] is not Widget { IsAlive: true } widget)
                continue;
            Group? inner = null;
            if (widget is Panel panel)
            {
                inner = NewGroup();
                (panel.OnTop ? top : group).Items.Add((panel.Depth, Tree.Count, -1, inner));
                group = inner;
                clippedBy = panel.OnTop ? null : clippedBy;
            }
            group.Items.Add((inner is null ? widget.Depth : int.MinValue, Tree.Count, Tree.Count, null));
            Tree.Add(new Entry(widget, above, clippedBy));
            above = Tree.Count - 1;
            // A panel cuts off what lies in it, but not what it draws itself.
            clippedBy = widget as Panel ?? clippedBy;
        }
        for (int i = 0; i < thing.Children.Count; i++)
            Collect(thing.Children[i], above, clippedBy, group, top);
    }

    private static Group NewGroup()
    {
        if (groupsUsed == Groups.Count)
            Groups.Add(new Group());
        Group group = Groups[groupsUsed++];
        group.Items.Clear();
        return group;
    }

    private static void Flatten(Group group)
    {
        Span<(int Depth, int Order, int Entry, Group? Inner)> items = CollectionsMarshal.AsSpan(group.Items);
        for (int i = 1; i < items.Length; i++)
        {
            if (items[i].Depth < items[i - 1].Depth)
            {
                items.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Order.CompareTo(b.Order));
                break;
            }
        }
        foreach ((_, _, int entry, Group? inner) in items)
        {
            if (inner is null)
                Drawn.Add(entry);
            else
                Flatten(inner);
        }
    }
}
