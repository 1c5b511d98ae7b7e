namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Covers the lobby during requests to the server; <see cref="Waiting"/> opens it. It blocks touches at once, but only appears when the
/// answer takes a moment.
/// </summary>
public sealed class ConnectingPage : UIFramePage
{
    private const float Patience = 0.25f, FadeIn = 0.2f;

    public override string URL => "/connecting/";

    protected internal override float FadeOut => 0.3f;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Alpha = 0;
        this.FadeTo(1, FadeIn).With(Ease.OutCubic, delay: Patience);
    }

    protected override void Build()
    {
        OnTop = true;
        Depth = 100;
        Children.Add(new Shade { GivesPause = false, Darkness = 0.4f });
        Children.Add(new LoadingAnimation { Position = new Vector2(0, 14) });
        Children.Add(new Label
        {
            Caption = "Connecting", Text = Session.Caption.BuiltIn("連線中", "One moment..."),
            Style = Lettering.Subheading.In(Palette.Paper).Outlined(), Position = new Vector2(0, -66),
        });
    }
}
