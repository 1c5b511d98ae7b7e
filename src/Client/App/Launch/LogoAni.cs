namespace Vellmarch.Client.App.Launch;

/// <summary>The first scene: a lamp is lit in the dark.</summary>
public sealed class LogoAni : Panel
{
    private const float Dark = 0.1f, Lit = 4, FadeTime = 0.9f, Rest = 1, QuickFade = 0.3f;

    private readonly Sprite bg, glow, lamp;
    private readonly Label motto;

    private LogoAni()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 1 });
        // Not quite invisible, so that the country is painted while the lamp burns.
        Children.Add(bg = new Backdrop { SpriteName = "scene.dusk", Alpha = 0.003f });
        Children.Add(glow = new Sprite
        {
            SpriteName = "glow", Width = 560, Height = 560, Color = Palette.Marigold, Position = new Vector2(0, 30), Alpha = 0,
        });
        Children.Add(lamp = new Sprite
        {
            SpriteName = "icon.Candle", Width = 96, Height = 96, Color = Palette.Gleam, Position = new Vector2(0, 30), Alpha = 0,
        });
        Children.Add(motto = new Label
        {
            Caption = "Logo_Motto", Text = "Vellmarch", Style = Lettering.Subheading.In(Palette.Brass), Position = new Vector2(0, -96),
            Alpha = 0,
        });
    }

    public static void Build(Scene scene) => scene.Add(new LogoAni());

    protected override void OnStarted()
    {
        InitPrefab.Close();
        Haste.Forget();
        StartRoutine(Play());
    }

    private IEnumerator Play()
    {
        yield return Wait.Seconds(Dark);
        SystemSFX.Play($"SFX/title_0{Random.Shared.Next(1, 4)}");
        lamp.FadeTo(1, 0.8f).With(Ease.OutCubic);
        glow.FadeTo(0.5f, 1.6f).With(Ease.OutCubic);
        motto.FadeTo(1, 1.2f).With(Ease.OutCubic, delay: 0.7f);
        yield return Haste.OrAfter(Lit);
        if (!Haste.IsThere)
        {
            GoOut(FadeTime);
            yield return Haste.OrAfter(Rest);
        }
        if (Haste.IsThere)
        {
            GoOut(QuickFade);
            yield return Wait.Seconds(QuickFade);
        }
        while (!Game.HasServer)
            yield return null;
        MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
    }

    private void GoOut(float seconds)
    {
        bg.FadeTo(1, seconds).With(Ease.OutCubic);
        foreach (Widget part in (Widget[])[lamp, glow, motto])
            part.FadeTo(0, seconds);
    }
}
