using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Effects;

/// <summary>An effect in the middle of the window, over all pages. It takes no presses, and ends by itself.</summary>
public sealed class ScreenEffect : Panel
{
    /// <summary>The height and width of the picture on the page, and of what it shows, in cells.</summary>
    private const float Side = 720, Cells = 4;

    private const float Distance = 9, Tilt = 12, Fading = 80, RoomStep = 40;

    /// <summary>Seconds after which one that would go on for ever gives no more sparks.</summary>
    private const float Longest = 2;

    /// <summary>Far from everything else, and the height above it that is in the middle of the picture.</summary>
    private static readonly Vector3 FirstRoom = new(0, -1300, 0), Middle = new(0, 0.8f, 0);

    private static int rooms;

    private readonly Effect effect;

    static ScreenEffect() => Loop.AddReset(static () => rooms = 0);

    private ScreenEffect(Effect effect)
    {
        (Name, OnTop, Depth, this.effect) = ("screen effect", true, 5, effect);
        int pixels = (int)(Side * Screen.Scale);
        Camera camera = new()
        {
            Angle = 0, HalfHeight = Cells / 2, Background = Color.Clear with { R = 0, G = 0, B = 0 }, Light = Light.Room,
            Target = new Texture(Name, pixels, pixels), Parent = Object,
        };
        (float sin, float cos) = MathF.SinCos(Angles.Radians(Tilt));
        // The former one may still be running, and would be seen in both pictures.
        Vector3 room = FirstRoom + new Vector3(rooms++ * RoomStep, 0, 0);
        camera.Object.Position = room + Middle + Distance * new Vector3(0, sin, -cos);
        camera.Object.LookAt(room + Middle);
        effect.Object.Parent = Object;
        effect.Object.Position = room;
        Children.Add(new Picture { Name = "picture", Width = Side, Height = Side, Texture = camera.Target, Fading = Fading });
    }

    /// <summary>Plays an effect of the content folder; null if there is none of that name.</summary>
    public static ScreenEffect? Play(string name) =>
        FileManager.LoadFX(name)?.Copy().Get<Effect>() is { } effect ? Scenes.Active.Add(new ScreenEffect(effect)) : null;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!effect)
            Destroy();
        else if (effect.Age > Longest)
            effect.StopGiving();
    }
}
