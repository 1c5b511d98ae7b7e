using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Tells on the terminal how far a baking is. A build hides what its programs print, so this goes past it. On Windows, where a build
/// gives them a terminal of their own that nobody sees, nothing is told.
/// </summary>
internal sealed class BakingProgress : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly ManualResetEventSlim isOver = new();
    private readonly Thread teller;
    private readonly int all;
    private int done;

    public BakingProgress(IEnumerable<BakeJob> jobs)
    {
        all = 2 * jobs.Sum(static job => job.Weight);
        // The baking never waits for it, since a terminal may stand still, as after Ctrl+S.
        teller = new Thread(Tell) { IsBackground = true };
        teller.Start();
    }

    /// <summary>Notes that a job begins or ends. Each is half of it, since the first long ones end late.</summary>
    public void Note(BakeJob job) => Interlocked.Add(ref done, job.Weight);

    public void Dispose()
    {
        isOver.Set();
        teller.Join(Pause);
    }

    private void Tell()
    {
        // So says a build that writes to a terminal itself, and not into a file, to an editor or to a machine.
        if (OperatingSystem.IsWindows() || Environment.GetEnvironmentVariable("_MSBUILDTLENABLED") != "1" || isOver.Wait(Pause))
            return;
        try
        {
            using FileStream terminal = new("/dev/tty", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            // A build may use processes that an earlier one has left behind, which must not write to the terminal.
            if (ForegroundOf(terminal.SafeFileHandle) != OwnGroup())
                return;
            do
                terminal.Write(Encoding.ASCII.GetBytes($"\rMaking models, pictures and sounds: {100L * done / all} % "));
            while (!isOver.Wait(Pause));
            // Leaves an empty line to whatever comes next.
            terminal.Write("\r\e[K"u8);
        }
        catch (Exception)
        {
            // There is no terminal, or somebody has closed it. The baking goes on all the same.
        }
    }

    [DllImport("libc", EntryPoint = "tcgetpgrp")]
    private static extern int ForegroundOf(SafeFileHandle terminal);

    [DllImport("libc", EntryPoint = "getpgrp")]
    private static extern int OwnGroup();
}
