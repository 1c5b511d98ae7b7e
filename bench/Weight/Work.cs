using System.Runtime.InteropServices;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Bench;

/// <summary>How long the game's own thread works for a frame, without what the graphics card would do and without waiting.</summary>
internal sealed partial class Work
{
    private const int OfThisThread = 3;

    private double began, longest;

    public Work()
    {
        Action draw = Loop.Draw!;
        Loop.Draw = () =>
        {
            Composition.Build();
            longest = Math.Max(longest, Now - began);
            draw();
            Loop.Post(() => began = Now);
        };
    }

    private static double Now
    {
        get
        {
            Span<long> time = stackalloc long[2];
            _ = GetTime(OfThisThread, ref MemoryMarshal.GetReference(time));
            return time[0] * 1e3 + time[1] / 1e6;
        }
    }

    public void Begin() => longest = 0;

    public void Print(string what)
    {
        Console.WriteLine($"{what,-24}{longest,6:0} ms in its longest frame");
        longest = 0;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, ref long time);
}
