namespace Vellmarch.Ui.Overlays;

/// <summary>Covers the screen while something is loading. It closes when every caller that opened it has closed it.</summary>
public sealed class LoadingPanel : Panel
{
    private const float loadingPanelOpenSpeed = 0.25f;

    private int openCounter;

    public LoadingPanel()
    {
        (OnTop, Width, Height) = (true, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.35f });
        Children.Add(new LoadingAnimation());
        Object.Active = false;
    }

    public void ControlLoadingPanel(bool open)
    {
        openCounter = Math.Max(0, openCounter + (open ? 1 : -1));
        if (openCounter == 0)
        {
            this.FadeTo(0, loadingPanelOpenSpeed).With(Ease.InOutCirc).Then(this.Hide);
            return;
        }
        if (!this.IsShown())
            Alpha = 0;
        this.Show();
        this.FadeTo(1, loadingPanelOpenSpeed).With(Ease.InOutCirc);
    }
}
