using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;
using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Platform.Graphics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform;

/// <summary>Keeps the process as small as what it uses.</summary>
public static partial class NativeMemory
{
    private const int GiveBackFrom = -1, MapFrom = -3, MostArenas = -8, NotNeeded = 4;
    private const int Spare = 16 << 20, LargeBlock = 256 * 1024, Arenas = 2;
    private const long Growth = 24 << 20, GrowthAtRest = 6 << 20;

    private static readonly TimeSpan BetweenLooks = TimeSpan.FromSeconds(8), BetweenRests = TimeSpan.FromSeconds(45);
    private static readonly Stopwatch sinceLook = Stopwatch.StartNew(), sinceTidy = Stopwatch.StartNew();
    private static long usual;

    /// <summary>The heap and the pictures in graphics memory, which is the main one on machines without a graphics card.</summary>
    private static long Size => GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes + Pictures.Bytes + PictureCopies.Bytes;

    /// <summary>
    /// On Linux, memory for pictures would stay with the process long after they are gone: the more large blocks are freed, the larger
    /// those get that are never returned. A fixed limit prevents that. What every picture of the world needs anew stays, though, since
    /// fetching that again each time takes longer than drawing. Call it before anything native begins.
    /// </summary>
    public static void GiveBackEarly()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(MapFrom, LargeBlock);
            _ = SetOption(GiveBackFrom, Spare);
            _ = SetOption(MostArenas, Arenas);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than the usual one do not have this function.
        }
    }

    /// <summary>
    /// Tidies up after each scene from now on. The scenes before the first world leave little behind, and players would wait for it at
    /// each.
    /// </summary>
    public static void TidyUpBetweenScenes()
    {
        Host.TidyUp = TidyUp;
        sinceLook.Restart();
    }

    /// <summary>Returns unused memory of the game and of native libraries. It takes a moment, so call it during a pause.</summary>
    internal static void TidyUp()
    {
        sinceTidy.Restart();
        Pictures.ForgetUnused();
        PictureCopies.ForgetUnused();
        Texture.ForgetUnused();
        // Blurred shadows and smaller copies of pictures, which have been painted into textures by now.
        SKGraphics.PurgeAllCaches();
        if (QualityGuide.DrawsOnProcessor)
            SortedPictures.Forget();
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // What the collection has found goes now, before unused memory is returned, not with the next picture.
        GC.WaitForPendingFinalizers();
        Gpu.ReleaseForgotten();
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            ReleaseShaderCompiler();
            ForgetCode();
            _ = Trim(0);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other C libraries than the usual one do not have this function.
        }
    }

    /// <summary>Shrinks what has grown, since pictures and files need large blocks for a short time. Call it now and then.</summary>
    /// <param name="isAtRest">Whether nothing moves right now, so that the pause is not noticed.</param>
    internal static void TidyUpIfGrown(bool isAtRest)
    {
        if (sinceLook.Elapsed < BetweenLooks)
            return;
        sinceLook.Restart();
        Texture.ForgetUnused();
        // What was in use the last time may be given back by now, although nothing has grown.
        bool isDue = isAtRest && sinceTidy.Elapsed > BetweenRests;
        if (!isDue && Size < usual + (isAtRest ? GrowthAtRest : Growth))
            return;
        TidyUp();
        usual = Size;
    }

    /// <summary>
    /// Lets go of code that has run once, as much of the start has; without a graphics card, 50 MB belong to the library that compiles
    /// shaders. The system keeps its files at hand, and maps what is needed again within microseconds.
    /// </summary>
    private static void ForgetCode()
    {
        const string Maps = "/proc/self/maps";
        if (!File.Exists(Maps))
            return;
        foreach (string line in File.ReadLines(Maps).Where(IsUnchanged))
        {
            string[] ends = line[..line.IndexOf(' ')].Split('-');
            nint start = nint.Parse(ends[0], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            nint end = nint.Parse(ends[1], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            _ = Advise(start, end - start, NotNeeded);
        }
    }

    /// <summary>Whether a part of memory shows a file as it is. Other libraries may have been changed after they were loaded.</summary>
    private static bool IsUnchanged(string line) => line.EndsWith(".dll", StringComparison.Ordinal)
        ? line.Contains(" r-xp ", StringComparison.Ordinal) || line.Contains(" r--s ", StringComparison.Ordinal)
        : line.Contains(" r-xp ", StringComparison.Ordinal) && line.Contains("/libLLVM", StringComparison.Ordinal);

    /// <summary>Releases the driver's shader compiler, which would keep 10 MB. It starts again when it is needed.</summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glReleaseShaderCompiler")]
    private static partial void ReleaseShaderCompiler();

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint length, int advice);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
