/*
 * Draws the full stage into a texture and checks the number of draw calls and the picture itself.
 * It mounts the shipped assets and registers faces, effects and the stage shot, then opens a
 * hidden window, on a virtual screen if there is no real one. The pose runs to its end before
 * anything is measured. The second drawing is the one that counts, and its pixels are read back.
 */
using Vellmarch.Client.App;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.Platform.Graphics;
using Vellmarch.Engine.Platform.Graphics.Scenes;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Vellmarch.Tests.Engine;
using Vellmarch.Tests.Skin.Gallery;

namespace Vellmarch.Tests.Ui.Models;

public class StageDrawingTests : EngineTest
{
    [ScreenFact]
    public void A_full_map_takes_few_draw_calls_and_a_camera_draws_upright_into_a_texture()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        Faces.Register();
        EffectTemplates.Register(new ContentFolder(ShippedFolders.Content));
        StageShot.Register();
        using VirtualScreen? screen = VirtualScreen.HasRealScreen ? null : VirtualScreen.Start(640, 480);
        using NativeWindow window = new("Vellmarch", 640, 360, hidden: true);
        using WorldPainter painter = new();
        Loop.Draw = null;
        try
        {
            // The pose gets 60 frames of 1/30 second, thus two seconds, and must be done by then,
            // or the picture would show an unfinished stage.
            Routine pose = Shots.All["stage"].Begin();
            Frames(60, 1 / 30f);
            Assert.True(pose.IsDone);
            Texture picture = new("stage", 320, 180);
            Camera.All[0].Target = picture;
            // The first drawing also draws the shadows that stay.
            painter.Draw();
            Gpu.DrawCalls = 0;
            painter.Draw();
            // The upper limit guards the batching, and the lower one catches a stage on which
            // hardly anything is drawn.
            Assert.InRange(Gpu.DrawCalls, 10, 60);

            // The sky is pale at the top of the picture and blue at its foot.
            byte[] pixels = RenderTarget.Of(picture).Read();
            // A pixel takes four bytes, so these are the red values of the first and the last
            // pixel. An upside-down picture would exchange them.
            Assert.True(pixels[0] > pixels[^4] + 20, $"red is {pixels[0]} at the top and {pixels[^4]} at the foot");
            // The picture has 320 * 180 = 57600 pixels. More than 5000 different colours rule out
            // a picture that shows little but sky.
            Assert.True(pixels.Chunk(4).Select(static pixel => BitConverter.ToInt32(pixel)).Distinct().Count() > 5000);
        }
        finally
        {
            // The store is static, so it is emptied even after a failure and the next test starts
            // without these assets.
            AssetStore.Clear();
        }
    }
}
