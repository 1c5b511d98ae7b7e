using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Units;

/// <summary>The viewer's camera, which shows the model in a frame of a page.</summary>
public sealed partial class ModelViewer
{
    private const float Distance = 9, CameraDelay = 0.1f, Room = 1.12f, Lift = 0.9f;

    /// <summary>How many times larger than fitting the model is seen, and from how many degrees further above.</summary>
    private (float Larger, float Tilt) view = (1, 0);

    private Window? window;

    /// <summary>The size of the shown model.</summary>
    private Extent Extent { get; set; }

    /// <summary>Makes the viewer fill a widget, as finely as the game's window shows it now.</summary>
    public void SetupCamera(Widget? frame)
    {
        if (frame is null)
            return;
        if (window is null)
            frame.Children.Add(window = new Window(Maker.Get<MyUnitNoAnim>()!) { Name = "model", Size = frame.Size, Touchable = true });
        // Drawn larger than it is shown, it gets smooth edges. Without a graphics card, half of these pixels must do.
        float fineness = Screen.Scale * (QualityGuide.DrawsOnProcessor ? 1.4f : 2);
        (int width, int height) = ((int)(window.Width * fineness), (int)(window.Height * fineness));
        if (camera.Target is { } picture && (picture.Width, picture.Height) == (width, height))
            return;
        window.Texture = camera.Target = new Texture("viewer", width, height);
        LookAtModel();
    }

    /// <summary>Shows the model larger or from another height than usual.</summary>
    /// <param name="larger">1 for the size at which all of it is seen.</param>
    /// <param name="tilt">Degrees above the usual height.</param>
    public void LookFrom(float larger, float tilt)
    {
        view = (larger, tilt);
        LookAtModel();
    }

    public void SetVisibility(bool b)
    {
        Object.Active = b;
        camera.Enabled = false;
        if (b)
            CoroutineHub.GetInstance().StartRoutine(OpenCamera());
    }

    /// <summary>Widens the view until the whole model is seen.</summary>
    private void LookAtModel()
    {
        if (camera.Target is not { } picture || !charModel)
            return;
        Vector3 size = Extent.High - Extent.Low;
        float high = MathF.Max(size.Y, MathF.Max(size.X, size.Z) * picture.Height / picture.Width) * Room, middle = Extent.Middle.Y;
        float height = MathF.Atan2(Lift, Distance) + Angles.Radians(view.Tilt), away = MathF.Sqrt(Distance * Distance + Lift * Lift);
        camera.Object.LocalPosition = new Vector3(0, middle + away * MathF.Sin(height), -away * MathF.Cos(height));
        // Counted from the room, which turns and grows with its frame.
        camera.Object.LocalEulerAngles = new Vector3(Angles.Degrees(height), 0, 0);
        camera.Angle = Angles.Degrees(2 * MathF.Atan(high / 2 / Distance / view.Larger));
    }

    private IEnumerator OpenCamera()
    {
        yield return Wait.Seconds(CameraDelay);
        if (this && Object.ActiveInScene)
            camera.Enabled = true;
    }

    /// <summary>The picture in the page, which passes drags on to the model.</summary>
    private sealed class Window(MyUnitNoAnim model) : Picture, IDragged
    {
        void IDragged.OnDrag(Vector2 movement) => model.OnDrag(movement);
    }
}
