/*
 * Checks which model a ModelViewer shows and when it builds, keeps or removes one. The constructor
 * bakes the models for all tests and spawns the viewer, and each test then calls Setup with an ID,
 * a flag for unit or weapon, and cleanOld. The results are read from charModel and from the
 * children of Maker, where the models hang. Looks come from the player's avatar data in ClientData
 * or from the ShownUnit that is passed along.
 */
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Ui.Models;

public class ModelViewerTests : ModelTest
{
    private readonly ModelViewer viewer = new();

    public ModelViewerTests()
    {
        Bake("Unit/2000", "Unit/2012", "AvatarUnit_Male", "Weapon/213_view", "Mounts/GreyPony", "DemoIdle");
        viewer.Object.Spawn();
    }

    [Fact]
    public void One_model_is_shown_at_a_time_and_riders_come_on_foot()
    {
        viewer.Setup(2000, bUnit: true, showWeapon: true, cleanOld: false);
        SceneObject latch = viewer.charModel!;
        // Asking for the model that is already shown must keep the object, even with cleanOld.
        viewer.Setup(2000, bUnit: true, showWeapon: true, cleanOld: true);
        Assert.Same(latch, viewer.charModel);
        // Without cleanOld the former model is only switched off. The search for a horse includes
        // hidden ones, so a mount that was merely switched off would fail the test.
        viewer.Setup(2012, bUnit: true, showWeapon: true, cleanOld: false);
        Frames(2);
        Assert.False(latch.Active);
        Assert.Null(viewer.charModel!.GetBelow<Horse>(hiddenToo: true));
        Assert.True(viewer.charModel.Get<Animator>()!.Plays("Idle2"));
        // With cleanOld the hidden model from before must go as well, so the new one is the only
        // child left.
        viewer.Setup(213, bUnit: false, showWeapon: true, cleanOld: true);
        Assert.Equal([viewer.charModel], viewer.Maker.Children);
        viewer.DestroyModel();
        // The ID is the same as before DestroyModel, so the viewer must not take the model for one
        // that is still shown.
        viewer.Setup(213, bUnit: false, showWeapon: true, cleanOld: true);
        Assert.True(viewer.charModel);
    }

    [Fact]
    public void The_player_s_own_unit_looks_like_the_player()
    {
        ClientData.instance.AvatarData = new AvatarObject { gender = 1, hairID = 0, clothesID = 1 };
        viewer.Setup(0, bUnit: true, showWeapon: true, cleanOld: true);
        Assert.Equal(
            (AvatarConfig.Male, 1), (viewer.charModel!.Get<AvatarConfig>()!.Gender, viewer.charModel.Get<AvatarConfig>()!.ClothesID));
        // The ID stays 0 while the avatar behind it changes. The viewer must notice this and not
        // stop at the equal ID.
        ClientData.instance.AvatarData = new AvatarObject { gender = 1, hairID = 3, clothesID = 2 };
        viewer.Setup(0, bUnit: true, showWeapon: true, cleanOld: true);
        Assert.Equal(2, viewer.charModel.Get<AvatarConfig>()!.ClothesID);
        viewer.DestroyModel();
        viewer.Setup(0, bUnit: true, showWeapon: true, cleanOld: true);
        Assert.True(viewer.charModel);
    }

    [Fact]
    public void The_figure_of_another_player_looks_like_them()
    {
        // Gender and clothes both differ from the player's, so that a look taken from the wrong
        // place shows.
        AvatarObject look = new() { gender = 1, clothesID = 4 };
        ClientData.instance.AvatarData = new AvatarObject { gender = 0, clothesID = 1 };
        ShownUnit them = new(ClientData.GetUnitData(1000)!, new UnitObject { id = 1000, userID = "them" }, "them", look);
        viewer.Setup(1000, bUnit: true, showWeapon: true, cleanOld: true, them);
        Assert.Equal(
            (AvatarConfig.Male, 4), (viewer.charModel!.Get<AvatarConfig>()!.Gender, viewer.charModel.Get<AvatarConfig>()!.ClothesID));
    }

    [Fact]
    public void What_was_loaded_beforehand_is_used_and_loaded_again_once_it_is_gone()
    {
        viewer.PreloadModel(2000, bUnit: true);
        // Preloading already hangs the model below Maker, and Setup must then take this very
        // object.
        SceneObject ready = Assert.Single(viewer.Maker.Children);
        viewer.Setup(2000, bUnit: true, showWeapon: false, cleanOld: false);
        Assert.Same(ready, viewer.charModel);
        // This removes the preloaded model, so the next Setup for 2000 has to build a new one
        // instead of returning the old reference.
        viewer.Setup(2012, bUnit: true, showWeapon: false, cleanOld: true);
        viewer.Setup(2000, bUnit: true, showWeapon: false, cleanOld: true);
        Assert.True(viewer.charModel);
        Assert.NotSame(ready, viewer.charModel);
    }

    [Fact]
    public void The_camera_waits_until_the_model_stands()
    {
        viewer.SetVisibility(true);
        // The camera must still be off after one frame of 0.05 seconds and on after four. Hiding
        // switches it off without waiting for a frame.
        Frames(1, 0.05f);
        Assert.False(viewer.camera.Enabled);
        Frames(3, 0.05f);
        Assert.True(viewer.camera.Enabled);
        viewer.SetVisibility(false);
        Assert.False(viewer.camera.Enabled);
    }
}
