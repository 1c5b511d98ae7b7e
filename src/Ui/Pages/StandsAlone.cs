using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Pages;

/// <summary>
/// Hides everything else in the lobby while its own page shows a scene of the world: the pages, since that scene is drawn behind the
/// interface, and the scenes behind them.
/// </summary>
public sealed class StandsAlone : Component
{
    private readonly List<(Widget Page, float Alpha)> hidden = [];
    private readonly List<Camera> resting = [];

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
        IEnumerable<Camera> cameras = UIFrameManager.ins?.Object.GetAllBelow<Camera>() ?? [];
        resting.AddRange(cameras.Where(static camera => camera is { Enabled: true, Target: null }));
        foreach (Camera camera in resting)
            camera.Enabled = false;
    }

    protected override void OnDisabled()
    {
        foreach ((Widget page, float alpha) in hidden)
        {
            if (page)
                page.Alpha = alpha;
        }
        hidden.Clear();
        foreach (Camera camera in resting)
        {
            if (camera)
                camera.Enabled = true;
        }
        resting.Clear();
    }
}
