using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>
/// The pictures that the world's painters share. Our own code paints them, which takes a moment, so other threads do it
/// while the program starts.
/// </summary>
internal static class PaintedSheets
{
    private static readonly Task<Texture> grains, ripples, clouds, sparks;

    static PaintedSheets()
    {
        grains = Begin(GrainSheet.Paint);
        ripples = Begin(RippleSheet.Paint);
        clouds = Begin(CloudSheet.Paint);
        sparks = Begin(SparkSheet.Paint);
    }

    public static Texture Grains => grains.Result;

    public static Texture Ripples => ripples.Result;

    public static Texture Clouds => clouds.Result;

    public static Texture Sparks => sparks.Result;

    /// <summary>Has them begun, if they are not yet.</summary>
    public static void Prepare()
    {
    }

    private static Task<Texture> Begin(Func<Canvas> paint) => Task.Run(() =>
    {
        Canvas canvas = paint();
        return new Texture(paint.Method.DeclaringType!.Name, canvas.Width, canvas.Height, canvas.ToBytes());
    });
}
