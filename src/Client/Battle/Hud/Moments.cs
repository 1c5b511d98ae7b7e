using System.Globalization;
using SkiaSharp;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Engine.World;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The banner that announces a turn: a band in the colour of the side, over the far end of the field.</summary>
public sealed class TurnBanner : Widget
{
    private const float Comes = 0.28f, Stays = 1.1f, Goes = 0.25f, Way = 90, WordsX = 24;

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
        Children.Add(title = new Label { Name = "title", Style = Lettering.PageTitle.At(40), Position = middle + new Vector2(WordsX, 10) });
        Children.Add(note = new Label
        {
            Name = "note", Style = Lettering.Strong.In(Palette.Paper).Outlined(1.5f), Position = middle + new Vector2(WordsX, -25),
        });
    }

    public void Set(GameState.Turn side, string words, string below)
    {
        (band.Color, sign.SpriteName, title.Text, note.Text) = (side.Color(), "icon." + side.Icon(), words, below);
        sign.Position = new Vector2(WordsX - title.Width / 2 - 44, -Height / 2);
    }

    /// <summary>Shows the banner for a moment.</summary>
    public IEnumerator Play()
    {
        // From the right, so that the words do not cross the sign.
        (Alpha, title.Position) = (0, title.Position with { X = WordsX + Way });
        this.FadeTo(1, Comes).With(Ease.OutCubic);
        yield return title.MoveTo(title.Position with { X = WordsX }, Comes).With(Ease.OutCubic);
        yield return Wait.Seconds(Stays);
        yield return this.FadeTo(0, Goes);
        this.Hide();
    }
}

/// <summary>A cut-in: a band across the field with a unit and a few words. The unit is a portrait, or acts a scene of its own.</summary>
public sealed class UnitCutScene : Widget
{
    public const float PlayTime = 1.3f;

    /// <summary>The size of the unit's picture, which stands in the band and reaches over its upper edge.</summary>
    public static readonly Vector2 Window = new(640, 440);

    private const float Comes = 0.22f, Drift = 26, Band = 196, Way = 700, Long = 1420, Start = -150;

    private readonly Shade shade;
    private readonly Sprite field, light;
    private readonly MyUnitSprite face;
    private readonly Picture stage;
    private readonly Widget sweep, words;
    private readonly Label title, info;

    /// <summary>The scene that the unit acts; null for a portrait.</summary>
    private CutsceneAction? scene;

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
            Name = "window", Clips = true, Size = Window, Position = new Vector2(-310, (Window.Y - Band) / 2),
            Children =
            {
                (face = new MyUnitSprite { Name = "figure", Position = new Vector2(0, -150) }),
                (stage = new Picture { Name = "stage", Size = Window }),
            },
        });
        Children.Add(words = new Widget
        {
            Name = "words", Size = Vector2.Zero,
            Children =
            {
                (info = new Label
                {
                    Name = "who", Style = Lettering.Button.At(25).In(Palette.Paper).Outlined(2), Width = 590, Pivot = Pivot.Left,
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

    /// <param name="AO">The look of a player's main unit; null for other units.</param>
    public void Setup(int unitID, AvatarObject? AO, string titleTC, string infoTC)
    {
        Write(ClientData.GetUnitData(unitID)?.element ?? 0, titleTC, infoTC);
        (scene, stage.Texture) = (null, null);
        face.Setup(unitID, isImgID: false, AO);
        face.Scale = 0.98f;
    }

    /// <summary>Shows a scene that ends with the cut-in.</summary>
    public void Setup(CutsceneAction acted, int element, string titleTC, string infoTC)
    {
        Write(element, titleTC, infoTC);
        face.Clear();
        (scene, stage.Texture) = (acted, acted.Picture);
    }

    private void Write(int element, string titleTC, string infoTC)
    {
        SKColor color = Palette.OfElement(element);
        (field.Color, light.Color) = (color.Darker(0.12f), color.Lighter(0.6f));
        (title.Text, info.Text) = (titleTC, infoTC);
    }

    /// <summary>Shows the cut-in. A press ends it at once.</summary>
    public IEnumerator Play()
    {
        this.Show();
        Alpha = 0;
        face.Position = face.Position with { X = 0 };
        this.FadeTo(1, 0.1f);
        sweep.Position = new Vector2(Way, 0);
        sweep.MoveTo(0, 0, Comes).With(Ease.OutCubic);
        words.Position = new Vector2(Way, 0);
        // The words keep drifting after they have arrived.
        words.MoveTo(0, 0, Comes).With(Ease.OutCubic).Then(() => words.MoveTo(-Drift, 0, PlayTime - Comes));
        face.MoveBy(Drift, 0, PlayTime);
        scene?.Object.Spawn();
        for (float passed = 0; !(scene?.IsFinished ?? passed >= PlayTime - Comes) && !Pointer.WentDown(); passed += Clock.Delta)
            yield return null;
        yield return this.FadeTo(0, Comes / 2);
        this.Hide();
        scene?.Object.Destroy();
    }
}

/// <summary>Names the skill in use, in the place of the action keys.</summary>
public sealed class SkillBoard : Widget
{
    private const float Comes = 0.3f, Way = 370;

    private readonly Label SkillName;
    private readonly GoodsFrame icon;
    private bool isClosing;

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

    /// <summary>Shows a skill. If the board is already visible, only its words change.</summary>
    public void Show(int skill)
    {
        icon.ShowGoods("skill", skill);
        SkillName.Text = Caption.Get($"Skill_{skill}");
        icon.Position = new Vector2(-SkillName.Width / 2 - 8, Height / 2);
        if (this.IsShown() && !isClosing)
            return;
        isClosing = false;
        this.Show();
        (Alpha, Position) = (0, new Vector2(-Way, 0));
        this.FadeTo(1, Comes);
        this.MoveTo(0, 0, Comes).With(Ease.OutExpo);
    }

    public void Close()
    {
        if (!this.IsShown() || isClosing)
            return;
        isClosing = true;
        this.FadeTo(0, Comes).Then(this.Hide);
    }
}

/// <summary>Counts the hits of a combo and adds up their damage.</summary>
public sealed class TotalComboPanel : Widget
{
    private const float Jump = 1.7f, Settles = 0.25f, Stays = 1.8f, ShakeTime = 0.3f, ShakeWidth = 7;

    private readonly Label count, hits, total;
    private readonly Widget all;
    private int comboCount, damage;

    /// <summary>Seconds left to show the panel, and to shake it.</summary>
    private float CD, shkTime;

    public TotalComboPanel()
    {
        (Width, Height, Pivot) = (230, 110, Pivot.Right);
        Children.Add(all = new Widget
        {
            Name = "all", Size = Vector2.Zero,
            Children =
            {
                new Sprite
                {
                    SpriteName = "band", Width = 300, Height = 104, Color = Palette.Night.Fade(0.6f), Position = new Vector2(-100, 0),
                },
                (count = new Label
                {
                    Name = "hits", Style = Lettering.PageTitle.At(56).Outlined(3), Pivot = Pivot.Right, Position = new Vector2(-92, 14),
                }),
                (hits = new Label
                {
                    Name = "of what", Style = Lettering.Button.At(25).In(Palette.Gleam).Outlined(), Pivot = Pivot.Left,
                    Position = new Vector2(-84, 8),
                }),
                (total = new Label
                {
                    Name = "damage", Style = Lettering.Strong.At(19).In(Palette.Paper).Outlined(2), Position = new Vector2(-100, -32),
                }),
            },
        });
    }

    /// <summary>Adds a hit. The combo lasts as long as hits follow each other quickly.</summary>
    public void UpdateCount(int dag)
    {
        comboCount++;
        damage += dag;
        count.Text = comboCount.ToString(CultureInfo.InvariantCulture);
        hits.Text = Caption.Get(comboCount == 1 ? "Battle_oneHit" : "Battle_hits");
        total.Text = Caption.Get("Battle_allHits", Written(damage));
        (CD, shkTime) = (Stays, ShakeTime);
        this.Show();
        count.Scale = Jump;
        count.ScaleTo(1, Settles).With(Ease.OutBack);
    }

    /// <summary>Waits longer for the next hit.</summary>
    public void AddCD(float time) => CD += time;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        CD -= Clock.Delta;
        shkTime -= Clock.Delta;
        all.Position = shkTime > 0 ? new Vector2(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f) * 2 * ShakeWidth
            : Vector2.Zero;
        Alpha = Math.Clamp(CD / Settles, 0, 1);
        if (CD > 0)
            return;
        (comboCount, damage, CD) = (0, 0, 0);
        this.Hide();
    }
}

/// <summary>A speech bubble beside a unit's head.</summary>
public sealed class Popup : SpeechBubble
{
    private const float Aside = 46, Rises = 30, Edge = 12, NameRoom = 24;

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

    /// <summary>Called when the pointer moves over the bubble, since the player may want to see what it hides.</summary>
    public Action? InTheWay { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Pointer.Movement != Vector2.Zero && WorldBox.Contains(Pointer.Position))
            InTheWay?.Invoke();
    }

    /// <summary>The room that it takes, with the speaker's name.</summary>
    public Box Taken => WorldBox with { Height = WorldBox.Height + NameRoom };

    /// <summary>The room that the bubble would take beside a head.</summary>
    /// <param name="head">Where the head appears in the interface.</param>
    /// <param name="lift">How much higher than usual it hangs.</param>
    public Box RoomBeside(Vector2 head, bool isLeft, float lift) =>
        new(head.X + (isLeft ? -Aside - Width : Aside), head.Y + lift + Rises - Height / 2, Width, Height + NameRoom);

    /// <param name="head">The height of the unit's head above its feet.</param>
    /// <param name="lift">How much higher than usual it hangs, to leave another one free.</param>
    public void Stand(SceneObject owner, float head, bool isLeft, float lift = 0)
    {
        (SpeakerIsRight, Pivot) = (isLeft, isLeft ? Pivot.BottomRight : Pivot.BottomLeft);
        name.Position = new Vector2(isLeft ? 18 - Width : 18, Height + 3);
        Parts.Add(new WorldAnchor
        {
            Target = owner, Place = new Vector3(0, head, 0), Aside = new Vector2(isLeft ? -Aside : Aside, lift + Rises - Height / 2),
            Room = new Box(isLeft ? -Width - Edge : 0, 0, Width + Edge, Height + Edge + name.Height),
        });
    }
}
