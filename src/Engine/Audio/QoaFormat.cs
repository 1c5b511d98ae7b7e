namespace Vellmarch.Engine.Audio;

/// <summary>
/// The measures of the "Quite OK Audio" format. A frame holds up to 256 slices a channel, a slice 20 samples in 64 bits:
/// four for the coarseness, three for each error. Numbers are stored with the highest byte first.
/// </summary>
public static class QoaFormat
{
    public const uint Magic = 0x716f6166;
    public const int SliceLength = 20;
    public const int SlicesPerFrame = 256;
    public const int FrameLength = SliceLength * SlicesPerFrame;
    public const int HeadSize = 8;

    /// <summary>Bytes of a frame: its head, then for each channel the predictor's state and the slices.</summary>
    public static int FrameSize(int channels, int length) =>
        8 + channels * (16 + 8 * ((length + SliceLength - 1) / SliceLength));

    /// <summary>The error that each code stands for, by coarseness.</summary>
    public static readonly int[][] Errors = [.. Enumerable.Range(0, 16).Select(ErrorsOf)];

    private static int[] ErrorsOf(int coarseness)
    {
        double scale = Math.Round(Math.Pow(coarseness + 1, 2.75));
        double[] steps = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];
        return [.. steps.Select(step => (int)Math.Round(scale * step, MidpointRounding.AwayFromZero))];
    }
}
