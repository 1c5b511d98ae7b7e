using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>
/// A key that floats over an object of the scene and opens its window. It pulses while there is something new, and under the pointer.
/// </summary>
public sealed class FlyingIconObject : RoundButton
{
    private const float Pulse = 0.25f, PulseSpeed = 2, Largest = 72;

    /// <summary>The room around the icon. It stays in the window and below the top bar, so that every object can be found.</summary>
    private static readonly Box Around = new(-52, -64, 104, 64 + 46 + Measures.TopBarHeight);

    private readonly CountBadge news = new() { Name = "news", Position = new Vector2(24, 26) };

    /// <param name="id">The name of the icon, and of its caption.</param>
    /// <param name="place">Its position in the scene, above the object.</param>
    public FlyingIconObject(string id, string icon, Enamel enamel, Vector3 place)
    {
        (Name, Caption, Icon, Enamel, Diameter) = (id, id, icon, enamel, Largest / (1 + Pulse));
        Parts.Add(new WorldAnchor { Place = place, Room = Around });
        Children.Add(news);
    }

    /// <summary>The number of new things there.</summary>
    public int News
    {
        get => news.Count;
        set => news.Count = value;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Scale = 1 + MathF.Max(Hover, News > 0 ? 1 : 0) * MathF.Abs(Pulse * MathF.Sin(PulseSpeed * Clock.RealTime));
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite("glow", Box.At(Box.Center, Width * 1.9f, Width * 1.9f), Palette.Gleam.Fade(0.35f + 0.3f * Hover));
        base.Paint(pen);
    }
}
