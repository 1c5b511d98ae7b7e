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

    /// <summary>Starts painting them, one after the other: two processors also have a picture to show.</summary>
    public static void Prepare()
    {
        Task former = Task.CompletedTask;
        foreach (Sheet sheet in (Sheet[])[grains, ripples, clouds, sparks])
            former = sheet.Begin(former);
    }

    private sealed class Sheet(Func<Canvas> paint)
    {
        private readonly WeakReference<Texture?> taken = new(null);
        private Task<Texture>? painting;

        /// <summary>Starts painting after something else, if that has not begun yet.</summary>
        public Task Begin(Task former) => painting ??= former.ContinueWith(
            _ =>
            {
                Canvas canvas = paint();
                return new Texture(paint.Method.DeclaringType!.Name, canvas.Width, canvas.Height, canvas.ToBytes());
            },
            TaskScheduler.Default);

        public Texture Take()
        {
            if (taken.TryGetTarget(out Texture? sheet))
                return sheet;
            Begin(Task.CompletedTask);
            sheet = painting!.Result;
            painting = null;
            taken.SetTarget(sheet);
            return sheet;
        }
    }
}
