using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>Sits on the container inside a list and brings one of its children to the middle of what is seen.</summary>
public sealed class CenterOnChild : Component
{
    private ScrollView? list;

    public SceneObject? Centered { get; private set; }

    /// <summary>Called when a child has been chosen to stand in the middle.</summary>
    public Action<SceneObject>? Chosen { get; set; }

    /// <summary>Called when it has arrived there.</summary>
    public Action<SceneObject>? Arrived { get; set; }

    /// <summary>Glides to a child.</summary>
    public void CenterOn(SceneObject? child)
    {
        if (child is null || !child || Find() is not { } view)
            return;
        Centered = child;
        Chosen?.Invoke(child);
        view.SpringTo(view.Position + view.ClipBox.Center - MiddleOf(child, view), finished: () => Arrived?.Invoke(child));
    }

    /// <summary>Glides to the child that is nearest to the middle now.</summary>
    public void Recenter()
    {
        if (Find() is not { } view)
            return;
        Vector2 middle = view.ClipBox.Center;
        CenterOn(Object.Children.Where(child => child.Active && child).MinBy(child => Vector2.Distance(MiddleOf(child, view), middle)));
    }

    protected override void OnEnabled()
    {
        if (Find() is { } view)
            view.DragFinished += Recenter;
    }

    protected override void OnDisabled()
    {
        if (list is { } view)
            view.DragFinished -= Recenter;
        list = null;
    }

    private ScrollView? Find() => list ??= Object.GetAbove<ScrollView>();

    private static Vector2 MiddleOf(SceneObject child, ScrollView view) => view.ToLocal(new Vector2(child.Position.X, child.Position.Y));
}
