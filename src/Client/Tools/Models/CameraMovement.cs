namespace Vellmarch.Client.Tools.Models;

/// <summary>Moves the camera of the model viewer: the wheel brings it closer, and dragging up or down tilts it.</summary>
/// <param name="frame">Where the model is seen. What the pointer does elsewhere changes nothing.</param>
public sealed class CameraMovement(ModelViewer viewer, Widget frame) : Component, IWheeled
{
    private const float Nearer = 1.15f, Nearest = 6, Farthest = 0.5f, DegreesPerStep = 0.4f, Lowest = -60, Highest = 80, Quick = 0.1f,
        Calm = 1, Rest = 0.001f;

    private float larger = 1, tilt, wantedLarger = 1, wantedTilt, duration = Quick;
    private bool drags;

    /// <summary>Leads the camera back to where it began.</summary>
    public void ResetCameraPosition() => (wantedLarger, wantedTilt, duration) = (1, 0, Calm);

    bool IWheeled.OnWheel(float turns)
    {
        duration = Quick;
        wantedLarger = Math.Clamp(wantedLarger * MathF.Pow(Nearer, turns), Farthest, Nearest);
        return true;
    }

    protected override void OnUpdate()
    {
        if (Pointer.WentDown())
            drags = Pointer.Over?.Object.IsWithin(frame.Object) == true;
        if (drags && Pointer.IsDown() && Pointer.Movement.Y != 0)
        {
            duration = Quick;
            wantedTilt = Math.Clamp(wantedTilt - Pointer.Movement.Y * DegreesPerStep, Lowest, Highest);
        }
        if (larger == wantedLarger && tilt == wantedTilt)
            return;
        (larger, tilt) = (Follow(larger, wantedLarger), Follow(tilt, wantedTilt));
        viewer.LookFrom(larger, tilt);
    }

    /// <summary>Goes quickly at first, and arrives gently.</summary>
    private float Follow(float value, float wanted) =>
        MathF.Abs(wanted - value) < Rest ? wanted : float.Lerp(value, wanted, Math.Min(1, 3 * Clock.RealDelta / duration));
}
