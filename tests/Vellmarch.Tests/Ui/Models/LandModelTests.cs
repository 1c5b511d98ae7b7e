/*
 * Shows a small sketched map in a LandModel and hides it at once, to check that the camera drawing
 * its texture is gone a few frames later.
 */
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Models;

public class LandModelTests : EngineTest
{
    /// <summary>Otherwise its land stays in memory, and a camera draws it for nobody.</summary>
    [Fact]
    public void A_picture_of_land_is_finished_though_its_page_closes_at_once()
    {
        LandModel model = Scenes.Active.Add(new LandModel { Width = 200, Height = 100 });
        model.Show(MapSketch.Read("Village", ["11", "11"], ["T ", "  "]));
        // The camera is recognised by its target. Without this check the last one would also pass
        // for a model that never had a camera.
        Assert.Contains(Camera.All, camera => camera.Target == model.Texture);
        model.Hide();
        Frames(4);
        Assert.DoesNotContain(Camera.All, camera => camera.Target == model.Texture);
    }
}
