namespace Vellmarch.Ui.Pages;

/// <summary>Hides all pages that are open while its own page shows a scene of the world, which is drawn behind the interface.</summary>
public sealed class StandsAlone : Component
{
    private readonly List<(Widget Page, float Alpha)> hidden = [];

    protected override void OnEnabled()
    {
        UIFramePage? own = Object.Get<UIFramePage>();
        foreach (UIFramePage page in UIFrameManager.ins?.Pages ?? [])
        {
            if (page == own || !page || !page.IsShown())
                continue;
            hidden.Add((page, page.Alpha));
            page.Alpha = 0;
        }
    }

    protected override void OnDisabled()
    {
        foreach ((Widget page, float alpha) in hidden)
        {
            if (page)
                page.Alpha = alpha;
        }
        hidden.Clear();
    }
}
