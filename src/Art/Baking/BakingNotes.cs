using System.Diagnostics;
using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Art.Baking;

/// <summary>The digest of every asset that was made, also of those of a baking that was broken off.</summary>
internal sealed class BakingNotes(string file, TimeSpan betweenSaves)
{
    private readonly Dictionary<string, string> digests = Read(file);
    private readonly Stopwatch unsaved = Stopwatch.StartNew();

    public bool IsCurrent(BakeJob job) => digests.GetValueOrDefault(job.Path) == job.Digest;

    /// <summary>Notes a job that is done, whichever thread has done it.</summary>
    public void Add(BakeJob job, bool isMade)
    {
        lock (digests)
        {
            digests[job.Path] = isMade ? job.Digest : "";
            if (unsaved.Elapsed > betweenSaves)
                Save(isComplete: false);
        }
    }

    /// <param name="isComplete">The build goes by the file's age: it is old as long as something is missing.</param>
    public void Save(bool isComplete)
    {
        string fresh = file + ".new";
        File.WriteAllBytes(fresh, JsonSerializer.SerializeToUtf8Bytes(digests, Oven.Readable));
        if (!isComplete)
            File.SetLastWriteTimeUtc(fresh, DateTime.UnixEpoch);
        WholeFile.Replace(fresh, file);
        unsaved.Restart();
    }

    private static Dictionary<string, string> Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? [] : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
