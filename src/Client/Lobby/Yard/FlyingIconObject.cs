using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>
/// A button that floats over an object of the scene and opens its window. It pulses under the pointer, and while there is something new.
/// </summary>
public sealed class FlyingIconObject : RoundButton
{
    private const float Pulse = 0.25f, PulseSpeed = 2, Largest = 72;

    /// <summary>The room around the icon. It stays in the window and below the top bar, so that every object can be found.</summary>
    private static readonly Box Around = new(-64, -64, 128, 64 + 46 + Measures.TopBarHeight);

    private readonly Sprite mark;

    /// <param name="id">The name of the icon, and of its caption.</param>
    /// <param name="place">Its position in the scene, above the object.</param>
    /// <param name="news">The flags that are not set while there is something new.</param>
    public FlyingIconObject(string id, string icon, Enamel enamel, Vector3 place, params string[] news)
    {
        (Name, Caption, Icon, Enamel, Diameter) = (id, id, icon, enamel, Largest / (1 + Pulse));
        Parts.Add(new WorldAnchor { Place = place, Room = Around });
        mark = this.MarkNews(new Vector2(22, 24), news);
    }

    /// <summary>The areas of the icon and of the word below it.</summary>
    public Box[] Places => [WorldBox.Inset(-12), Label!.WorldBox.Inset(-12)];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Scale = 1 + MathF.Max(Hover, mark.IsShown() ? 1 : 0) * MathF.Abs(Pulse * (float)Math.Sin(PulseSpeed * Clock.RealTime));
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite("glow", Box.At(Box.Center, Width * 1.9f, Width * 1.9f), Palette.Gleam.Fade(0.35f + 0.3f * Hover));
        base.Paint(pen);
    }
}
