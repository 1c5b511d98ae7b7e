using System.Diagnostics;
using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>Tests that start the server as a program. Each start takes seconds, so they are several classes, side by side.</summary>
public abstract class ProgramTest : IDisposable
{
    /// <summary>More than a start takes on a busy machine.</summary>
    protected static readonly TimeSpan Limit = TimeSpan.FromMinutes(2);

    private readonly List<Process> started = [];

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("program").FullName;

    public void Dispose()
    {
        foreach (Process server in started)
        {
            server.Kill();
            server.WaitForExit();
            server.Dispose();
        }
        Directory.Delete(DataFolder, recursive: true);
    }

    /// <summary>Starts the server as a separate process and waits until it listens.</summary>
    protected async Task<Process> Run(params string[] options)
    {
        Process server = Start(Program(options));
        Assert.Contains("Listening", await server.StandardOutput.ReadLineAsync().WaitAsync(Limit));
        return server;
    }

    /// <summary>Starts a process that ends with the test at the latest.</summary>
    protected Process Start(ProcessStartInfo program)
    {
        Process server = Process.Start(program)!;
        started.Add(server);
        return server;
    }

    protected static Task End(Process server)
    {
        server.Kill();
        return server.WaitForExitAsync();
    }

    protected ProcessStartInfo Program(params string[] options) =>
        new("dotnet", [typeof(GameServer).Assembly.Location, "--port", "0", "--data", DataFolder, .. options])
        {
            RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["TMPDIR"] = DataFolder },
        };
}
