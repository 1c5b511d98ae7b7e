using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>A figure that the player can turn by dragging it.</summary>
public abstract class TurnedByHand : Component, IDragged
{
    private const float Speed = 20, LeastSquared = 10;

    protected bool isDrag { get; private set; }

    public void OnDrag(Vector2 movement)
    {
        if (movement.LengthSquared() <= LeastSquared)
            return;
        isDrag = true;
        Object.LocalRotation *= Angles.FromDegrees(new Vector3(0, -movement.X * Clock.Delta * Speed, 0));
    }

    public void OnDragEnd() => isDrag = false;

    /// <summary>Lets the pointer touch the figure in the world.</summary>
    protected void MakeTouchable()
    {
        if (Object.Get<HitBox>())
            return;
        Extent body = Object.GetAllBelow<ModelRenderer>().SelectMany(static part => part.Surfaces)
            .Select(static surface => surface.Mesh.Extent)
            .DefaultIfEmpty().Aggregate(static (all, one) => all.With(one));
        Object.Add(new HitBox { Box = body });
    }
}
