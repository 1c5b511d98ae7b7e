/*
 * Draws each sheet of widgets in Sheets.All, once without a window and once into picture files.
 * Both tests go through Open, which adds a fresh sheet to the active scene and clicks the widget
 * that has to be open; they destroy the sheet before the next one. The first test builds the
 * composition and counts its quads, the second lets a Photographer take pictures at three window
 * sizes. The constructor mounts the assets and registers the skin, and Dispose clears the assets
 * again.
 */
using SkiaSharp;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Server;
using Vellmarch.Skin;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Skin.Gallery;

public class GalleryTests : EngineTest
{
    /// <summary>
    /// Climbs five folders up from where the tests run.
    /// </summary>
    private static readonly string Folder =
        Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../../artifacts/pictures/gallery"));

    public GalleryTests()
    {
        // The outlines of icons lie in files.
        AssetStore.MountAll(ShippedFolders.Assets);
        GameSkin.Register();
    }

    /// <summary>
    /// xUnit creates and disposes an instance for each test, so mounting and clearing stay in
    /// pairs.
    /// </summary>
    public override void Dispose()
    {
        AssetStore.Clear();
        base.Dispose();
    }

    [Fact]
    public void Every_widget_of_the_skin_can_be_drawn_in_every_state_without_a_window()
    {
        foreach (string name in Sheets.All.Keys)
        {
            Widget sheet = Open(name);
            Frames(2);
            Composition.Build();
            // The name is the message on failure, as it alone tells which sheet of the loop was
            // too empty.
            Assert.True(Composition.Quads > 100, name);
            // Without this the next sheet would be counted together with this one, and an empty
            // sheet could pass.
            sheet.Object.DestroyNow();
        }
        // One sprite is missing on purpose, to show its replacement. Not every machine has letters of all languages.
        Assert.All(
            Complaints.Where(static line => !line.StartsWith("No font on this machine", StringComparison.Ordinal)),
            static line => Assert.Contains("nobody.has.this", line));
    }

    /// <summary>Saves the pictures for people to look at, in artifacts/pictures/gallery.</summary>
    [ScreenFact]
    public void The_gallery_is_saved_at_all_sizes_of_windows()
    {
        Directory.CreateDirectory(Folder);
        using Photographer photographer = new();
        foreach (string name in Sheets.All.Keys)
        {
            Widget sheet = Open(name);
            foreach ((int width, int height) in new[] { (1280, 720), (1920, 1080), (1024, 768) })
            {
                using SKBitmap picture = photographer.Take(width, height);
                using FileStream file = File.Create(Path.Combine(Folder, $"{name}-{width}.png"));
                picture.Encode(file, SKEncodedImageFormat.Png, 100);
                // The file is written before this check, so a picture that fails can still be
                // looked at.
                Assert.True(picture.Pixels.Distinct().Count() > 1000, $"{name} shows next to nothing at {width} x {height}.");
            }
            sheet.Object.DestroyNow();
        }
    }

    private static Widget Open(string name)
    {
        Widget sheet = Scenes.Active.Add(Sheets.All[name]());
        // Sheets without a widget of that name give null here and stay as they are.
        if (sheet.Object.FindBelow(Sheets.ToOpen)?.Get<Widget>() is { } closed)
            Pointer.Click(closed);
        return sheet;
    }
}
