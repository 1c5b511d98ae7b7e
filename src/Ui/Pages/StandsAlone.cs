using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Pages;

/// <summary>
/// Hides everything else in the lobby while its own page shows a scene of the world: the pages, since that scene is drawn behind the
/// interface, and the scenes behind them.
/// </summary>
public sealed class StandsAlone : Component
{
    private readonly List<UIFramePage> hidden = [];
    private readonly List<Camera> resting = [];

    protected override void OnEnabled()
    {
        UIFramePage? own = Object.Get<UIFramePage>();
        foreach (UIFramePage page in UIFrameManager.ins?.Pages ?? [])
        {
            // A message lies before the scene and takes all presses, so it has to be seen.
            if (page == own || !page || !page.IsShown() || page is MessagePage)
                continue;
            // One that has only just opened would go on coming into view.
            Tween.Stop(page, "alpha");
            page.Alpha = 0;
            hidden.Add(page);
        }
        IEnumerable<Camera> cameras = UIFrameManager.ins?.Object.GetAllBelow<Camera>() ?? [];
        resting.AddRange(cameras.Where(static camera => camera is { Enabled: true, Target: null }));
        foreach (Camera camera in resting)
            camera.Enabled = false;
    }

    protected override void OnDisabled()
    {
        foreach (UIFramePage page in hidden)
        {
            if (page)
                page.Alpha = 1;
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
