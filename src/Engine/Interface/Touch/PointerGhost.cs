using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Keeps its object under the pointer for as long as it is shown, such as the copy of a card that is being carried. It never
/// counts as what lies under the pointer.
/// </summary>
public sealed class PointerGhost : Component
{
    protected override void OnEnabled()
    {
        Pointer.Carried = Object;
        OnUpdate();
    }

    protected override void OnUpdate() => Object.Position = new Vector3(Pointer.Position, Object.Position.Z);

    protected override void OnDisabled()
    {
        if (Pointer.Carried == Object)
            Pointer.Carried = null;
    }
}
