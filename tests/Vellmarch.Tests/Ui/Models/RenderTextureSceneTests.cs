/*
 * Checks how RenderTextureSceneManager lends out scenes that are drawn into textures. Register
 * adds a template with one camera under the manager's folder, and Take asks for a scene by name
 * and returns the texture from the callback. The manager counts users per name and gives each
 * scene its own place along X. Each Take therefore needs a matching release before the scene goes.
 */
using Vellmarch.Engine.World;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Models;

public class RenderTextureSceneTests : EngineTest
{
    private Texture? view;

    private static RenderTextureSceneManager manager => RenderTextureSceneManager.GetInstance();

    private static string Register(string name)
    {
        Templates.Register(RenderTextureSceneManager.Folder + name, static () => new RenderTextureSceneObject
        {
            Children = { new Camera() },
        });
        return name;
    }

    private Texture? Take(string name)
    {
        // The callback must run before the call returns, and with null when there is no scene.
        // Otherwise view would still hold the texture from an earlier Take.
        manager.GetRenderTextureSceneObject(name, (_, seen) => view = seen);
        return view;
    }

    [Fact]
    public void Pages_share_a_scene_until_the_last_of_them_lets_go()
    {
        Texture? first = Take(Register("Shared"));
        Assert.NotNull(first);
        Assert.Same(first, Take("Shared"));
        Frames();
        Camera camera = manager.GetRenderTextureSceneRawObject("Shared")!.GetBelow<Camera>()!;
        Assert.Equal((first, 2f), (camera.Target, camera.Aspect));
        // Two Takes need two releases, so the camera survives the first and goes with the second.
        // A third one finds nothing to release and must do no harm.
        manager.ReleaseRenderTextureSceneObject("Shared");
        Assert.True(camera);
        manager.ReleaseRenderTextureSceneObject("Shared");
        Assert.False(camera);
        manager.ReleaseRenderTextureSceneObject("Shared");
        Assert.Null(Take("never registered"));
    }

    [Fact]
    public void There_is_room_for_twenty_and_what_is_no_scene_takes_none()
    {
        Templates.Register(RenderTextureSceneManager.Folder + "Empty", static () => new Camera());
        Assert.Null(Take("Empty"));
        // Places are 50 apart, from -500 for the first to -500 + 19 * 50 = 450 for the last.
        // "Empty" was refused before and must not have used up the first place.
        for (int i = 0; i < 20; i++)
            Assert.NotNull(Take(Register($"Scene {i}")));
        Assert.Equal((-500f, 450f), (PlaceOf("Scene 0"), PlaceOf("Scene 19")));
        Assert.Null(Take(Register("Scene 20")));
        manager.ReleaseRenderTextureSceneObject("Scene 7");
        Assert.NotNull(Take("Scene 20"));
        // The freed place of scene 7 is used again: -500 + 7 * 50 = -150.
        Assert.Equal(-150, PlaceOf("Scene 20"));
        Complaints.Take("Miss RenderTextureSceneObject");
        Complaints.Take("More than 20 scenes");
    }

    private float PlaceOf(string name) => manager.GetRenderTextureSceneRawObject(name)!.Position.X;
}
