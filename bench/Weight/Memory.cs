using System.Globalization;
using System.Runtime.InteropServices;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Platform.Graphics;

namespace Vellmarch.Bench;

/// <summary>What the process holds, in MB.</summary>
internal static partial class Memory
{
    public static void Print(string when)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Dictionary<string, int> status = File.ReadLines("/proc/self/status").Select(static line => line.Split(':', 2))
            .Where(static line => line[1].EndsWith("kB", StringComparison.Ordinal))
            .ToDictionary(
                static line => line[0], static line => int.Parse(line[1].Trim().Split(' ')[0], CultureInfo.InvariantCulture) / 1024);
        Blocks blocks = FindBlocks();
        GCMemoryInfo heap = GC.GetGCMemoryInfo();
        Console.WriteLine(
            $"{when,-24}{status["VmRSS"],6} MB, anonymous {status["RssAnon"],5}, files {status["RssFile"],5}; managed {heap.HeapSizeBytes >> 20,5} of {heap.TotalCommittedBytes >> 20,5}; "
            + $"interface {Pictures.Bytes >> 20,4}, pictures {PictureCopies.Bytes >> 20,4}; "
            + $"native {blocks.Used >> 20,4} of {blocks.Arena >> 20,4}, large {blocks.Large >> 20,4}");
    }

    /// <summary>What the C library has handed out: small blocks from an arena, and large ones by themselves.</summary>
    [LibraryImport("libc", EntryPoint = "mallinfo2")]
    private static partial Blocks FindBlocks();

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Blocks
    {
        public readonly nuint Arena, Free, FastFree, LargeCount, Large, Most, FastBytes, Used, FreeBytes, Top;
    }
}
