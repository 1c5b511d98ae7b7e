using Microsoft.Extensions.Logging.Abstractions;

namespace Vellmarch.Server;

/// <summary>The parts of a server that nobody can reach. Its accounts are new, and are deleted with it.</summary>
internal sealed class TrialServer : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("vellmarch");

    /// <param name="options">The options of a real server; its accounts are left alone.</param>
    public TrialServer(ServerOptions options)
    {
        try
        {
            Parts = new ServerParts(options with { DataFolder = folder.FullName }, NullLogger.Instance);
        }
        catch
        {
            folder.Delete(recursive: true);
            throw;
        }
    }

    public ServerParts Parts { get; }

    public void Dispose()
    {
        Parts.Dispose();
        folder.Delete(recursive: true);
    }
}
