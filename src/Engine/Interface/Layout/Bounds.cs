using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>How much room things take together.</summary>
public static class Bounds
{
    /// <summary>The box around all shown widgets of an object and below it, in the space of another object; null for none.</summary>
    public static Box? Of(SceneObject thing, SceneObject within)
    {
        Matrix4x4.Invert(within.World, out Matrix4x4 toLocal);
        Box? all = null;
        Join(thing, toLocal, ref all);
        return all;
    }

    /// <summary>The box around everything that is shown below an object, in its own space; null for nothing.</summary>
    public static Box? Below(SceneObject thing)
    {
        Matrix4x4.Invert(thing.World, out Matrix4x4 toLocal);
        Box? all = null;
        JoinBelow(thing, toLocal, ref all);
        return all;
    }

    private static void Join(SceneObject thing, in Matrix4x4 toLocal, ref Box? all)
    {
        if (!thing.Active || !thing.IsAlive)
            return;
        for (int i = 0; i < thing.Components.Count; i++)
        {
            Component component = thing.Components[i];
            if (component is Panel { OnTop: true })
                return;
            if (component is not Widget { IsAlive: true } widget || widget.Box is not { Width: > 0, Height: > 0 } box)
                continue;
            Matrix4x4 way = thing.World * toLocal;
            Box here = Move(box, way);
            all = all?.Join(here) ?? here;
            // What a panel cuts off takes no room.
            if (widget is Panel { Clips: true })
                return;
        }
        JoinBelow(thing, toLocal, ref all);
    }

    /// <remarks>Lists ask for this in each frame in which they move, and an enumerator would take memory every time.</remarks>
    private static void JoinBelow(SceneObject thing, in Matrix4x4 toLocal, ref Box? all)
    {
        for (int i = 0; i < thing.Children.Count; i++)
            Join(thing.Children[i], toLocal, ref all);
    }

    private static Box Move(Box box, in Matrix4x4 way)
    {
        Vector2 a = Vector2.Transform(new Vector2(box.Left, box.Bottom), way), b = Vector2.Transform(new Vector2(box.Right, box.Top), way);
        if (way.M12 == 0 && way.M21 == 0)
            return Box.Between(Vector2.Min(a, b), Vector2.Max(a, b));
        Vector2 c = Vector2.Transform(new Vector2(box.Left, box.Top), way), d = Vector2.Transform(new Vector2(box.Right, box.Bottom), way);
        return Box.Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }
}
