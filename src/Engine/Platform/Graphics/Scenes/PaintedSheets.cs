using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>
/// The pictures that the world's painters share. Our own code paints them, which takes a moment, so other threads do it
/// while the program starts. Once they are in graphics memory they are not needed here.
/// </summary>
internal static class PaintedSheets
{
    private static readonly Sheet grains = new(GrainSheet.Paint), ripples = new(RippleSheet.Paint), clouds = new(CloudSheet.Paint),
        sparks = new(SparkSheet.Paint);

    public static Texture Grains => grains.Take();

    public static Texture Ripples => ripples.Take();

    public static Texture Clouds => clouds.Take();

    public static Texture Sparks => sparks.Take();

    /// <summary>Starts painting them, if that has not begun yet.</summary>
    public static void Prepare()
    {
        foreach (Sheet sheet in (Sheet[])[grains, ripples, clouds, sparks])
            sheet.Begin();
    }

    private sealed class Sheet(Func<Canvas> paint)
    {
        private readonly WeakReference<Texture?> taken = new(null);
        private Task<Texture>? painting;

        public void Begin() => painting ??= Task.Run(() =>
        {
            Canvas canvas = paint();
            return new Texture(paint.Method.DeclaringType!.Name, canvas.Width, canvas.Height, canvas.ToBytes());
        });

        public Texture Take()
        {
            if (taken.TryGetTarget(out Texture? sheet))
                return sheet;
            Begin();
            sheet = painting!.Result;
            painting = null;
            taken.SetTarget(sheet);
            return sheet;
        }
    }
}
