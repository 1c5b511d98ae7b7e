using Vellmarch.Session.Net;

namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Covers the lobby during requests to the server. It blocks touches at once, but only appears when the answer takes a moment. After
/// several requests it closes with the last answer.
/// </summary>
public sealed class ConnectingPage : UIFramePage
{
    private const float Patience = 0.25f, FadeIn = 0.2f;

    private int waiting;
    private bool isDue;

    public override string URL => "/connecting/";

    protected internal override float FadeOut => 0.3f;

    public override void OnOpen(string[] param)
    {
        waiting++;
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        (waiting, isDue) = (0, false);
        base.OnClose();
    }

    /// <summary>Closes the page, even if requests are still running.</summary>
    public void Forget()
    {
        waiting = 0;
        Close();
    }

    /// <summary>Stays open only while a request is running, since some callers forget to close it.</summary>
    protected internal override bool MayClose()
    {
        waiting--;
        isDue = waiting > 0 && ServerUtil.IsBusy;
        return !isDue;
    }

    protected override void OnUpdate()
    {
        if (isDue && !ServerUtil.IsBusy)
            Forget();
    }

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
