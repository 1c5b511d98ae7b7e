using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Views;

namespace Vellmarch.Art.Areas;

/// <summary>Small pictures of the areas for the list of quests, taken of their stages. Their corners are round.</summary>
public static class AreaJobs
{
    private const int Width = 200, Height = 124, Corner = 16, Quality = 90;

    private static readonly SourceFolder Source = SourceFolder.OfPictures(["Art/Areas", .. StageView.Sources]);

    private static readonly StageView[] Views =
    [
        new(1, 3, 4.5f, 6, Heading: 45), new(2, 1, 4.5f, 4), new(3, 4, 5, 5), new(4, 6, 6, 6), new(5, 1, 5, 6), new(6, 6, 6, 4),
        new(5001, 1, 3.5f, 5), new(5002, 1, 4, 4), new(5101, 1, 4, 4), new(5102, 1, 4, 4), new(5103, 1, 5, 5), new(5201, 1, 4, 4),
    ];

    public static IEnumerable<BakeJob> All => Views.Select(static view => view with { High = 4.6f, Tilt = 24 }).Select(static view =>
        new BakeJob("eventbg", $"UI/BG/area_{view.Area}.webp", Source, () => Pack(view)) { Recipe = view.MakeRecipe() });

    private static byte[] Pack(StageView view)
    {
        using SKBitmap seen = view.Take(Width, Height), print = new(Width, Height);
        using (SKCanvas canvas = new(print))
        {
            canvas.Clear(SKColors.Transparent);
            using SKRoundRect edge = new(new SKRect(0, 0, Width, Height), Corner);
            canvas.ClipRoundRect(edge, antialias: true);
            canvas.DrawBitmap(seen, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        }
        using SKData data = print.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();
    }
}
