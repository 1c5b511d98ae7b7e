using System.Collections;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Tells whose turn begins: a band of light in the colour of the side, over the far end of the field.</summary>
public sealed class TurnBanner : Widget
{
    private const float Comes = 0.28f, Stays = 1.1f, Goes = 0.25f, Way = 90;

    private readonly Sprite band, sign;
    private readonly Label title, note;

    public TurnBanner()
    {
        (Width, Height, Pivot) = (610, 84, Pivot.Top);
        Vector2 middle = new(0, -Height / 2);
        Children.Add(new Sprite
        {
            SpriteName = "band", Width = Width, Height = Height, Color = Palette.Night.Fade(0.74f), Position = middle,
        });
        Children.Add(band = new Sprite
        {
            Name = "side", SpriteName = "band", Width = Width, Height = Height, Alpha = 0.62f, Position = middle,
        });
        Children.Add(new Sprite { SpriteName = "band.lines", Width = Width, Height = Height, Position = middle });
        Children.Add(sign = new Sprite { Name = "sign", Width = 54, Height = 54, Color = Palette.Gleam });
        Children.Add(title = new Label { Name = "title", Style = Lettering.PageTitle.At(40), Position = middle + new Vector2(24, 10) });
        Children.Add(note = new Label
        {
            Name = "note", Style = Lettering.Strong.In(Palette.Paper).Outlined(1.5f), Position = middle + new Vector2(24, -25),
        });
    }

    public void Set(GameState.Turn side, string words, string below)
    {
        (band.Color, sign.SpriteName, title.Text, note.Text) = (side.Color(), "icon." + side.Icon(), words, below);
        sign.Position = new Vector2(title.Position.X - title.Width / 2 - 44, -Height / 2);
    }

    /// <summary>Sweeps in from the side's own corner, waits, and is gone.</summary>
    public IEnumerator Play()
    {
        (Alpha, title.Position) = (0, title.Position with { X = 24 - Way });
        this.FadeTo(1, Comes).With(Ease.OutCubic);
        yield return title.MoveTo(title.Position with { X = 24 }, Comes).With(Ease.OutCubic);
        yield return Wait.Seconds(Stays);
        yield return this.FadeTo(0, Goes);
        this.Hide();
    }
}

/// <summary>Crosses the field when somebody does what only they can do: the figure from the left, the name of the deed from the right.</summary>
public sealed class UnitCutScene : Widget
{
    public const float PlayTime = 1.3f;

    private const float Comes = 0.22f, Drift = 26, Band = 196, Way = 700, Long = 1420, Start = -150, Tall = 440;

    private readonly Shade shade;
    private readonly Sprite field, light;
    private readonly MyUnitSprite face;
    private readonly Widget sweep, words;
    private readonly Label title, info;

    public UnitCutScene()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(shade = new Shade { Name = "shade", Darkness = 0.45f });
        Children.Add(sweep = new Widget
        {
            Name = "sweep", Size = Vector2.Zero,
            Children =
            {
                (field = new Sprite
                {
                    Name = "ground", SpriteName = "sweep", Width = Long, Height = Band, Position = new Vector2(Start, 0),
                }),
                (light = new Sprite { Name = "light", SpriteName = "glow", Width = 760, Height = 520, Position = new Vector2(-330, 10) }),
                new Sprite { SpriteName = "sweep.edge", Width = Long, Height = Band, Position = new Vector2(Start, 0) },
            },
        });
        Children.Add(new Panel
        {
            // The figure stands in the band and looks out over its upper edge.
            Name = "window", Clips = true, Width = 640, Height = Tall, Position = new Vector2(-310, (Tall - Band) / 2),
            Children = { (face = new MyUnitSprite { Name = "figure", Position = new Vector2(0, -150) }) },
        });
        Children.Add(words = new Widget
        {
            Name = "words", Size = Vector2.Zero,
            Children =
            {
                (info = new Label
                {
                    Name = "who", Style = Lettering.Button.At(25).In(Palette.Paper).Outlined(2), Pivot = Pivot.Left,
                    Position = new Vector2(-64, 50),
                }),
                (title = new Label
                {
                    Name = "deed", Style = Lettering.PageTitle.At(62).Outlined(3), Width = 640, Pivot = Pivot.Left,
                    Position = new Vector2(-66, -10),
                }),
            },
        });
    }

    public void Setup(int unitID, int element, string titleTC, string infoTC)
    {
        SKColor color = Palette.OfElement(element);
        (field.Color, light.Color) = (color.Darker(0.12f), color.Lighter(0.6f));
        (title.Text, info.Text) = (titleTC, infoTC);
        face.Setup(unitID, isImgID: false);
        face.Scale = 0.98f;
    }

    /// <summary>A press ends it at once.</summary>
    public IEnumerator Play()
    {
        this.FadeTo(1, 0.1f);
        sweep.Position = new Vector2(Way, 0);
        sweep.MoveTo(0, 0, Comes).With(Ease.OutCubic);
        words.Position = new Vector2(Way, 0);
        yield return words.MoveTo(0, 0, Comes).With(Ease.OutCubic);
        // Nothing stands still in it.
        words.MoveTo(-Drift, 0, PlayTime - Comes);
        face.MoveBy(Drift, 0, PlayTime - Comes);
        yield return Wait.Seconds(PlayTime - 2 * Comes);
        yield return this.FadeTo(0, Comes);
        this.Hide();
    }
}

/// <summary>Names what is being done, where the keys were a moment ago.</summary>
public sealed class SkillBoard : Widget
{
    private const float Comes = 0.3f, Way = 370;

    private readonly Label SkillName;
    private readonly GoodsFrame icon;

    public SkillBoard()
    {
        (Width, Height, Pivot) = (560, 60, Pivot.Bottom);
        Children.Add(new Sprite
        {
            SpriteName = "band", Width = Width, Height = Height, Color = Palette.Night.Fade(0.8f), Position = new Vector2(0, Height / 2),
        });
        Children.Add(new Sprite { SpriteName = "band.lines", Width = Width, Height = Height, Position = new Vector2(0, Height / 2) });
        Children.Add(icon = new GoodsFrame { Name = "icon", Width = 48, Height = 48 });
        Children.Add(SkillName = new Label { Name = "skill", Style = Lettering.PageTitle.At(30), Position = new Vector2(28, Height / 2) });
    }

    public void Show(int skill)
    {
        icon.ShowGoods("skill", skill);
        SkillName.Text = Caption.Get($"Skill_{skill}");
        icon.Position = new Vector2(-SkillName.Width / 2 - 8, Height / 2);
        this.Show();
        Alpha = 0;
        this.FadeTo(1, Comes);
        Vector2 home = Position;
        Position = home - new Vector2(Way, 0);
        this.MoveTo(home, Comes).With(Ease.OutExpo);
    }
}

/// <summary>Counts the hits of a burst and adds up what they did. It jumps a little with each of them.</summary>
public sealed class TotalComboPanel : Widget
{
    private const float Jump = 1.25f, Settles = 0.25f, Stays = 1.8f;

    private readonly Label count, total;

    public TotalComboPanel()
    {
        (Width, Height, Pivot) = (230, 110, Pivot.Right);
        Children.Add(new Sprite
        {
            SpriteName = "band", Width = 300, Height = 104, Color = Palette.Night.Fade(0.6f), Position = new Vector2(-100, 0),
        });
        Children.Add(count = new Label
        {
            Name = "hits", Style = Lettering.PageTitle.At(56).Outlined(3), Pivot = Pivot.Right, Position = new Vector2(-92, 14),
        });
        Children.Add(new Label
        {
            Caption = "Battle_hits", Style = Lettering.Button.At(25).In(Palette.Gleam).Outlined(), Pivot = Pivot.Left,
            Position = new Vector2(-84, 8),
        });
        Children.Add(total = new Label
        {
            Name = "damage", Style = Lettering.Strong.At(19).In(Palette.Paper).Outlined(2), Position = new Vector2(-100, -32),
        });
    }

    public void Show(int hits, int damage)
    {
        count.Text = hits.ToString(CultureInfo.InvariantCulture);
        total.Text = Caption.Get("Battle_allHits", damage.ToString("N0", CultureInfo.InvariantCulture));
        Alpha = 1;
        count.Scale = Jump;
        count.ScaleTo(1, Settles).With(Ease.OutBack);
        Tween.After(this, "gone", Stays, () => this.FadeTo(0, Settles));
    }
}

/// <summary>What somebody on the field says. It stands beside the head and never over another unit's health.</summary>
public sealed class Popup : SpeechBubble
{
    private const float Aside = 46, Rises = 30;

    private readonly Label name;

    public Popup()
    {
        (Width, Pivot) = (232, Pivot.BottomLeft);
        Children.Add(name = new Label
        {
            Name = "speaker", Style = Lettering.Button.At(17).In(Palette.Gleam).Outlined(2.4f), Pivot = Pivot.Left,
        });
    }

    public string Speaker
    {
        get => name.Text;
        set => name.Text = value;
    }

    /// <param name="head">Where the mouth is, from the feet.</param>
    public void Stand(SceneObject owner, float head, bool isLeft)
    {
        (SpeakerIsRight, Pivot) = (isLeft, isLeft ? Pivot.BottomRight : Pivot.BottomLeft);
        name.Position = new Vector2(isLeft ? 18 - Width : 18, Height + 3);
        Parts.Add(new WorldAnchor
        {
            Target = owner, Place = new Vector3(0, head, 0), Aside = new Vector2(isLeft ? -Aside : Aside, Rises - Height / 2),
        });
    }
}
