using SkiaSharp;
using Vellmarch.Client.Battle.Actions;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A cut-in: a band across the field with a unit and a few words. The unit is a portrait, or acts a scene of its own.</summary>
public sealed class UnitCutScene : Widget
{
    public const float PlayTime = 1.3f;

    /// <summary>The size of the unit's picture, which stands in the band and reaches over its upper edge.</summary>
    public static readonly Vector2 Window = new(640, 640);

    private const float Comes = 0.22f, Drift = 26, Band = 196, Way = 700, Long = 1800, Start = -340;

    /// <summary>Real seconds that a cut-in takes at least. Legions begin with several, which would flicker.</summary>
    private const float Least = 0.5f;

    private readonly Sprite field, light;
    private readonly MyUnitSprite face;
    private readonly Picture stage;
    private readonly Widget sweep, words;
    private readonly Label title, info;

    /// <summary>The scene that the unit acts; null for a portrait.</summary>
    private CutsceneAction? scene;

    /// <summary>How many have been shown. That of a partner may still run when the next one takes its place.</summary>
    private int count;

    public UnitCutScene()
    {
        (Width, Height, Alpha) = (Screen.LayoutWidth, Screen.LayoutHeight, 0);
        // In battles of legions, some keys lie before it. Space and Enter press none of them, and still mean the battle.
        Children.Add(new Shade { Name = "shade", GivesPause = false, Answering = Answering.Never, Darkness = 0.45f });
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
                (face = new MyUnitSprite { Name = "figure", Position = new Vector2(0, 70 - Window.Y / 2) }),
                // Light around the unit would end at a line.
                (stage = new Picture { Name = "stage", Size = Window, Fading = 120 }),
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
                    Name = "deed", Style = Lettering.PageTitle.At(62).Outlined(3), Width = 560, Pivot = Pivot.Left,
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
        scene?.Object.Destroy();
        SKColor color = Palette.OfElement(element);
        (field.Color, light.Color) = (color.Darker(0.12f), color.Lighter(0.6f));
        (title.Text, info.Text) = (titleTC, infoTC);
    }

    /// <summary>Shows the cut-in. A press ends it as soon as it has been seen.</summary>
    /// <param name="isCovered">Whether nobody sees it behind the curtain, so that it needs no time.</param>
    /// <param name="time">The seconds of game time that it takes without a press, unless it shows a scene.</param>
    public IEnumerator Play(bool isCovered = false, float time = PlayTime)
    {
        if (scene is null)
            SystemSFX.Play("SFX/Whoop");
        // It takes the place of one that has just ended, so that the bright field does not flash in between.
        this.Show();
        face.Position = face.Position with { X = 0 };
        this.FadeTo(1, 0.1f);
        sweep.Position = new Vector2(Way, 0);
        sweep.MoveTo(0, 0, Comes).With(Ease.OutCubic);
        words.Position = new Vector2(Way, 0);
        // The words keep drifting after they have arrived.
        words.MoveTo(0, 0, Comes).With(Ease.OutCubic).Then(() => words.MoveTo(-Drift, 0, time - Comes));
        face.MoveBy(Drift, 0, time);
        scene?.Object.Spawn();
        // The press that has led to it does not end it.
        (int number, int began) = (++count, Clock.Frame);
        float least = isCovered ? 0 : Least * Clock.Scale;
        for (float passed = 0; passed < least || (!(scene?.IsFinished ?? passed >= time - Comes) && AnyPress.LastFrame <= began);
            passed += Clock.Delta)
            yield return null;
        if (number == count)
            this.FadeTo(0, Comes / 2).Then(Leave).Calmly();
    }

    private void Leave()
    {
        this.Hide();
        scene?.Object.Destroy();
    }
}
