namespace Vellmarch.Client.App.Launch;

/// <summary>The launch screen: the country at dusk, and below it the current step.</summary>
public sealed partial class InitMode
{
    private readonly Window UpdateWindowObject, bundleWindow;
    private readonly Widget LogoObject;
    private readonly Button TouchObject;
    private readonly EnamelButton alone;
    private readonly Label touchLabel, version, playerIDLabel;
    private Transition TransitionObject = null!;
    private MessageBox msgBox = null!;

    private InitMode()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new TitleScenery());
        Children.Add(new Sprite
        {
            SpriteName = "fade.up", Color = Palette.Night, Alpha = 0.8f, Height = 170,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
        });
        Children.Add(LogoObject = new TitleLogo { Position = new Vector2(0, 196) });
        Children.Add(TouchObject = new Button
        {
            Name = "begin", Clicked = Go, Reacts = false,
            Parts = { Anchor.Fill() },
            Children =
            {
                new Rule { IsBright = true, Width = 420, Position = new Vector2(0, -238) },
                (touchLabel = new Label
                {
                    Caption = "Init_Touch", Text = Session.Caption.BuiltIn("點擊畫面開始", "Click, or press Enter"),
                    Style = Lettering.PageTitle.At(32), Position = new Vector2(0, -274),
                }),
                FeedBackUrl == "" ? null : new RoundButton
                {
                    Name = "feedback", Icon = "MessageText", Clicked = ClickFeedBackURL,
                    Parts = { new Anchor { Left = new Edge(0, 20), Top = new Edge(1, -20) } },
                },
                !HasAccount ? null : new RoundButton
                {
                    Name = "account", Icon = "Account", Clicked = OpenAccount,
                    Parts = { new Anchor { Right = new Edge(1, -20), Top = new Edge(1, -20) } },
                },
            },
        });
        Children.Add(UpdateWindowObject = new Window { Position = new Vector2(0, -262) });
        Children.Add(alone = new TealButton
        {
            Name = "alone", Text = LaunchTexts.Get("PlayAlone"), Icon = "Home", Width = 300, Position = new Vector2(0, -170),
            Clicked = static () => Game.PlayAlone?.Invoke(),
        });
        alone.Hide();
        Children.Add(bundleWindow = new Window(isSlideshow: true) { Position = new Vector2(0, -262) });
        Children.Add(version = Corner(Pivot.BottomRight, new Anchor { Right = new Edge(1, -18), Bottom = new Edge(0, 14) }));
        Children.Add(playerIDLabel = Corner(Pivot.BottomLeft, new Anchor { Left = new Edge(0, 18), Bottom = new Edge(0, 14) }));
        TouchObject.Hide();
    }

    public static void Build(Scene scene)
    {
        InitMode mode = new();
        mode.msgBox = MessageBox.AddTo(scene);
        mode.TransitionObject = scene.Add(new Transition());
        scene.Add(mode);
    }

    private static Label Corner(Pivot pivot, Anchor anchor) =>
        new() { Style = Lettering.Small.In(Palette.Mist), Pivot = pivot, Parts = { anchor } };

    private IEnumerator ShowTitle()
    {
        yield return Haste.OrAfter(0.4f);
        isHasty = Haste.IsThere;
        TouchObject.Show();
        TouchObject.Alpha = 0;
        TouchObject.FadeTo(1, 0.4f);
        Tween breath = Tween.Value(touchLabel, "breath", 1, 0.5f, 1.2f, alpha => touchLabel.Alpha = alpha).With(Ease.InOutSine);
        (breath.Loops, breath.Returns) = (true, true);
    }
}
