namespace Vellmarch.Ui.Overlays;

/// <summary>Shows the current step and its progress. Opened with "/window/title/message".</summary>
public sealed class WindowPage : UIFramePage
{
    private const float LeastShown = 0.01f;

    /// <summary>The least seconds for which the page stays open, so that it can be read.</summary>
    private const float LeastOpen = 3;

    private Label titleLabel = null!, MessageLabel = null!;
    private GlassBar ProgressBar = null!;
    private double openedTime;

    public static bool IsOpen => UIFrameManager.GetPage<WindowPage>().IsShown();

    public override string URL => "/window/";

    protected internal override float FadeOut => 0.25f;

    public override void OnOpen(string[] param)
    {
        titleLabel.Text = param.ElementAtOrDefault(2) ?? "";
        MessageLabel.Text = param.ElementAtOrDefault(3) ?? "";
        ProgressBar.Value = 0;
        ProgressBar.Hide();
        openedTime = Clock.RealTime;
        base.OnOpen(param);
    }

    /// <summary>Closes the page when the player has had time to read it.</summary>
    public void CloseWhenRead()
    {
        if (this.IsShown())
            Tween.After(this, "close", (float)Math.Max(0, LeastOpen - (Clock.RealTime - openedTime)), Close);
    }

    /// <param name="percent">From 0 to 1; a value that is no number counts as 1.</param>
    public void RefreshProgress(float percent)
    {
        ProgressBar.Value = float.IsFinite(percent) ? Math.Clamp(percent, 0, 1) : 1;
        if (!(percent < 0))
            ProgressBar.SetShown(ProgressBar.Value > LeastShown || ProgressBar.Object.Active);
    }

    public void RefreshMsg(string msg) => MessageLabel.Text = msg;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        KnownPlayers.UserDataFetched += Finish;
    }

    protected override void OnDisabled()
    {
        KnownPlayers.UserDataFetched -= Finish;
        base.OnDisabled();
    }

    /// <summary>Completes the progress when all players have been fetched.</summary>
    private void Finish()
    {
        RefreshProgress(1);
        CloseWhenRead();
    }

    protected override void Build()
    {
        OnTop = true;
        Depth = 90;
        Children.Add(new Shade { Darkness = 0.5f });
        Children.Add(new PaperPanel
        {
            Name = "window", Width = 520, Height = 210,
            Children =
            {
                (titleLabel = new Label { Name = "title", Style = Lettering.Heading, Width = 440, Position = new Vector2(0, 60) }),
                new Rule { Width = 320, Position = new Vector2(0, 36) },
                (MessageLabel = new Label
                {
                    Name = "text", Style = Lettering.Body, Width = 440, Height = 60, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, -4),
                }),
                (ProgressBar = new GlassBar { Name = "progress", Width = 420, Height = 16, Position = new Vector2(0, -62) }),
            },
        });
    }
}
