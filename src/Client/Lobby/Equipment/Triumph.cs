using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The content of a success animation.</summary>
/// <param name="Words">The headline, in a few letters.</param>
/// <param name="Gain">The gain, such as "Attack +12".</param>
/// <param name="Sign">The icon of what was done.</param>
public sealed record TriumphLook(string Words, string Gain, string Sign, SkiaSharp.SKColor Color, Thing Thing);

/// <summary>
/// A success animation over the open page: light, sparks, the thing itself and its gain. It ends by itself,
/// or at once with any press.
/// </summary>
public sealed class Triumph : Panel
{
    private const float Arrive = 0.35f, WordsAfter = 0.16f, Stay = 1.9f, Leave = 0.25f;

    private static Triumph? shown;

    private readonly Flare flare;
    private readonly Sparks sparks;
    private readonly ThingCard card;
    private readonly RoundButton seal;
    private readonly Ribbon words;
    private readonly Label gain;
    private float age;

    public Triumph()
    {
        (Name, OnTop, Depth) = ("triumph", true, 5);
        Children.Add(new Shade { Name = "beside", Darkness = 0.72f, Clicked = Finish });
        Children.Add(flare = new Flare { Name = "flare", Position = Middle });
        Children.Add(sparks = new Sparks { Position = Middle });
        Children.Add(card = new ThingCard { Name = "what", Width = 148, Height = 148, Touchable = false, Position = Middle });
        Children.Add(seal = new RoundButton { Name = "sign", Diameter = 54, Touchable = false, Position = Middle + new Vector2(66, -62) });
        Children.Add(words = new Ribbon { Name = "words", Height = 50, IsGold = true, Position = new Vector2(0, -88) });
        Children.Add(gain = new Label
        {
            Name = "gain", Style = Lettering.Heading.In(Palette.Paper).Outlined(), Position = new Vector2(0, -144),
        });
    }

    private static Vector2 Middle => new(0, 46);

    /// <summary>Plays a success animation over the open scene.</summary>
    public static void Celebrate(TriumphLook look)
    {
        if (!shown)
            shown = Scenes.Active.Add(new Triumph());
        shown.Play(look);
    }

    public void Play(TriumphLook look)
    {
        age = 0;
        card.Show(look.Thing);
        (seal.Icon, words.Text, gain.Text) = (look.Sign, look.Words, look.Gain);
        sparks.Color = look.Color.Lighter(0.35f);
        this.Show();
        Alpha = 1;
        card.PopIn(Arrive, 0.4f);
        flare.Play(look.Color);
        foreach (Widget late in (Widget[])[seal, words, gain])
        {
            (late.Alpha, late.Scale) = (0, 1.3f);
            late.FadeTo(1, Arrive).With(Ease.OutCubic, WordsAfter);
            late.ScaleTo(1, Arrive).With(Ease.OutExpo, WordsAfter);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        age += Clock.Delta;
        sparks.Age = age;
        if (age > Stay + Leave)
            this.Hide();
        else if (age > Stay)
            Alpha = 1 - (age - Stay) / Leave;
    }

    private void Finish() => age = Math.Max(age, Stay);

    /// <summary>Small tiles of light that fly up, slow down and sink.</summary>
    private sealed class Sparks : Widget
    {
        private const int Count = 44;
        private const float Life = 1.5f, Reach = 330, Fall = 120, Golden = 2.39996f;

        public float Age { get; set => Change(ref field, value); }

        protected override void Paint(Pen pen)
        {
            for (int i = 0; i < Count; i++)
            {
                float speed = 0.45f + 0.55f * (i * 37 % Count / (float)Count), life = Life * (0.6f + 0.4f * speed), t = Age / life;
                if (t is <= 0 or >= 1)
                    continue;
                (float sin, float cos) = MathF.SinCos(i * Golden);
                float way = Reach * speed * (1 - (1 - t) * (1 - t) * (1 - t));
                float size = (9 + 13 * (i % 5) / 4f) * (1 - t * t);
                pen.Sprite(
                    "tile.on", Box.At(cos * way, sin * way * 0.8f + 30 * t - Fall * t * t, size, size),
                    i % 3 == 0 ? Tint.Alpha(1 - t) : (Tint)Color.WithAlpha(1 - t * t));
            }
        }
    }
}
