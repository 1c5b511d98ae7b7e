using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>
/// The animation of a parcel that opens: it shakes, the lid flies off, and the content comes out in its own light.
/// </summary>
public sealed class ParcelView : Widget
{
    private const float BoxWidth = 196, BoxHeight = 112, LidWidth = 216, LidHeight = 58, ThingSize = 104;

    /// <summary>The times when the lid flies off, and when the content is out, in seconds.</summary>
    private const float Burst = 0.42f, Out = 0.85f;

    /// <summary>The length of the animation, in seconds.</summary>
    public const float End = 1.6f;

    private readonly Sprite glow, inside, lid, bow;
    private readonly Widget box;
    private readonly ThingCard thing;
    private readonly Flecks flecks;
    private float time = -1;

    public ParcelView()
    {
        (Width, Height) = (340, 240);
        Children.Add(glow = new Sprite { Name = "glow", SpriteName = "glow", Width = 420, Height = 420, Position = new Vector2(0, 20) });
        Children.Add(flecks = new Flecks { Name = "flecks", Position = new Vector2(0, 20) });
        Children.Add(box = new Widget
        {
            Name = "parcel", Size = Vector2.Zero, Position = new Vector2(0, -106),
            Children =
            {
                (inside = new Sprite
                {
                    Name = "inside", SpriteName = "parcel.inside", Width = BoxWidth, Height = 30, Position = new Vector2(0, BoxHeight + 13),
                }),
                (thing = new ThingCard { Name = "what", Width = ThingSize, Height = ThingSize, Touchable = false }),
                new Sprite
                {
                    Name = "box", SpriteName = "parcel.box", Width = BoxWidth, Height = BoxHeight, Position = new Vector2(0, BoxHeight / 2),
                },
                (lid = new Sprite
                {
                    Name = "lid", SpriteName = "parcel.lid", Width = LidWidth, Height = LidHeight,
                    Children =
                    {
                        (bow = new Sprite
                        {
                            Name = "bow", SpriteName = "parcel.bow", Width = 116, Height = 66, Position = new Vector2(0, 32),
                        }),
                    },
                }),
            },
        });
        Pose(0);
    }

    /// <summary>Called when the content can be seen.</summary>
    public Action? Opened { get; set; }

    public void Show(Thing what)
    {
        thing.Show(what);
        if (what.Amount <= 1)
            thing.Count = "";
        glow.Color = flecks.Color = Palette.OfRarity(Math.Max(what.Stars, 3));
        time = -1;
        Pose(0);
    }

    public void Open() => time = 0;

    /// <summary>Shows the animation at a time; 0 is the closed parcel.</summary>
    private void Pose(float at)
    {
        float wait = Math.Clamp(at / Burst, 0, 1), fly = Math.Clamp((at - Burst) / 0.6f, 0, 1),
            rise = Ease.OutBack.At(Math.Clamp((at - Burst) / (Out - Burst), 0, 1));
        bool isOpen = at > Burst;
        box.Turn = isOpen ? 0 : 3.4f * wait * MathF.Sin(at * 46);
        box.Object.LocalScale = new Vector3(1 + 0.05f * wait * (isOpen ? 1 - fly : 1), 1 - 0.07f * wait * (isOpen ? 1 - fly : 1), 1);
        lid.Position = new Vector2(150 * fly, BoxHeight + 17 + 250 * fly - 190 * fly * fly);
        (lid.Turn, lid.Alpha, bow.Scale) = (-74 * fly, 1 - fly * fly, 1 + 0.12f * wait);
        inside.SetShown(isOpen);
        thing.SetShown(isOpen);
        thing.Position = new Vector2(0, BoxHeight * 0.5f + 112 * rise);
        thing.Scale = 0.35f + 0.65f * rise;
        (glow.Alpha, glow.Scale) = (isOpen ? 0.85f - 0.35f * fly : 0.3f * wait, 0.35f + 0.65f * Ease.OutCubic.At(fly));
        flecks.Age = at - Burst;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (time < 0)
            return;
        float before = time;
        time += Clock.Delta;
        Pose(time);
        if (before < Out && time >= Out)
            Opened?.Invoke();
        if (time >= End)
            time = -1;
    }

    /// <summary>Scraps of paper that fly up and sail down.</summary>
    private sealed class Flecks : Widget
    {
        private const int Count = 44;
        private const float Life = 1.2f;

        public float Age { get; set => Change(ref field, value); } = -1;

        protected override void Paint(Pen pen)
        {
            if (Age is <= 0 or >= Life)
                return;
            float t = Age / Life, way = 1 - (1 - t) * (1 - t);
            for (int i = 0; i < Count; i++)
            {
                float side = (i * 29 % Count / (float)Count - 0.5f) * 2, high = 0.55f + 0.45f * (i * 17 % Count / (float)Count);
                Vector2 place = new(side * 190 * way, 150 * high * way - 190 * t * t + 10 * MathF.Sin(i + Age * 9));
                float size = 10 + i % 5 * 3;
                pen.Sprite(
                    "tile.on", Box.At(place, size, size * (0.5f + 0.5f * MathF.Abs(MathF.Sin(i + Age * 7)))),
                    i % 3 == 0 ? (Tint)Palette.Coral.Fade(1 - t) : (Tint)Color.WithAlpha(1 - t));
            }
        }
    }
}
