using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Hashing;
using System.Text.Json;
using Vellmarch.Engine.Assets;
using Vellmarch.Shared;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Makes all assets and lays them out as packages: a folder each, with a manifest. What has not changed since the last
/// time is left as it is.
/// </summary>
public sealed class Oven(string folder)
{
    private const string NotesFile = "baked.json";
    private const string LockFile = "oven.lock";

    /// <summary>The names of all packages, for a published game, which has to know whether one is missing.</summary>
    private const string ListFile = "packages.txt";

    internal static readonly JsonSerializerOptions Readable = new(JsonSerializerOptions.Web) { WriteIndented = true };

    /// <summary>How often it notes what is made. Whoever breaks a long baking off loses no more than that.</summary>
    public TimeSpan BetweenNotes { get; init; } = TimeSpan.FromSeconds(5);

    /// <param name="jobs">Everything that there is to make.</param>
    /// <param name="names">With names, the assets whose path or package contains one of them are made anew, and no others.</param>
    /// <returns>The faults; none when everything was made.</returns>
    /// <exception cref="IOException">A file cannot be written, as on a full disk. Nothing else is waited for.</exception>
    public IReadOnlyCollection<string> Bake(IReadOnlyCollection<BakeJob> jobs, params string[] names)
    {
        Stopwatch watch = Stopwatch.StartNew();
        Directory.CreateDirectory(folder);
        using FileStream oneAtATime = WaitForOthers();
        BakingNotes notes = new(Path.Combine(folder, NotesFile), BetweenNotes);
        BakeJob[] due = [.. jobs.Where(job => names.Length > 0 ? IsMeant(job, names) : !notes.IsCurrent(job) || !File.Exists(FileOf(job)))
            .OrderByDescending(job => job.IsLong)];

        ConcurrentBag<string> faults = [];
        using BakingProgress? progress = due.Length > 0 ? new(due) : null;
        TaskCompletionSource refused = new();
        // Limits the threads, since jobs that wait for each other would otherwise start ever more jobs.
        ParallelOptions asManyAsCores = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Task work = Task.Run(() => Parallel.ForEach(
            Partitioner.Create(due, EnumerablePartitionerOptions.NoBuffering), asManyAsCores, (job, loop) =>
            {
                progress?.Note(job);
                byte[]? made = Make(job, faults);
                progress?.Note(job);
                try
                {
                    if (made != null)
                        WholeFile.Write(FileOf(job), made);
                    notes.Add(job, isMade: made != null);
                }
                catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
                {
                    loop.Stop();
                    refused.TrySetException(problem);
                }
            }));
        Task.WhenAny(refused.Task, work).Result.GetAwaiter().GetResult();

        foreach (IGrouping<string, BakeJob> package in jobs.GroupBy(job => job.Package))
            WriteManifest(package.Key, [.. package.Where(job => File.Exists(FileOf(job)))]);
        File.WriteAllLines(Path.Combine(folder, ListFile), jobs.Select(job => job.Package).Distinct().Order(StringComparer.Ordinal));
        RemoveStrangers(jobs);
        notes.Save(isComplete: names.Length == 0 && faults.IsEmpty);
        Console.WriteLine($"{due.Length - faults.Count} of {jobs.Count} assets made in {watch.Elapsed.TotalSeconds:0.0} s");
        return faults;
    }

    private static bool IsMeant(BakeJob job, string[] names) =>
        Array.Exists(names, name => $"{job.Package}/{job.Path}".Contains(name, StringComparison.OrdinalIgnoreCase));

    private static byte[]? Make(BakeJob job, ConcurrentBag<string> faults)
    {
        try
        {
            return job.Make();
        }
        catch (Exception error)
        {
            // Whoever has mistyped something in a table needs no stack.
            faults.Add($"{job.Path}: {(error is InvalidDataException ? error.Message : error)}");
            return null;
        }
    }

    private string FileOf(BakeJob job) => Path.Combine(folder, job.Package, job.Path);

    /// <summary>Waits until other builds that bake into this folder are done.</summary>
    private FileStream WaitForOthers()
    {
        while (true)
        {
            try
            {
                return new FileStream(Path.Combine(folder, LockFile), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(200);
            }
        }
    }

    private void WriteManifest(string name, BakeJob[] jobs)
    {
        PackedAsset[] assets = [.. jobs.OrderBy(job => job.Path, StringComparer.Ordinal).Select(job =>
        {
            byte[] bytes = File.ReadAllBytes(FileOf(job));
            return new PackedAsset
            {
                Path = job.Path, Aliases = job.Aliases, File = job.Path, Size = bytes.Length, Crc = Crc32.HashToUInt32(bytes),
            };
        })];
        string content = string.Join('\n', assets.Select(asset => $"{asset.Path} {asset.Crc} {string.Join(' ', asset.Aliases)}"));
        PackageManifest manifest = new() { Name = name, Hash = Digests.Of(content), Assets = assets };
        WholeFile.Write(Path.Combine(folder, name, AssetPackage.ManifestFile), JsonSerializer.SerializeToUtf8Bytes(manifest, Readable));
    }

    /// <summary>Deletes what no job makes any more. Packages that no job knows are left alone: another branch may have made them.</summary>
    private void RemoveStrangers(IReadOnlyCollection<BakeJob> jobs)
    {
        foreach (IGrouping<string, BakeJob> package in jobs.GroupBy(job => job.Package))
        {
            HashSet<string> known = [AssetPackage.ManifestFile, .. package.Select(job => Path.Combine(job.Path.Split('/')))];
            string root = Path.Combine(folder, package.Key);
            foreach (string file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
            {
                if (!known.Contains(Path.GetRelativePath(root, file)))
                    File.Delete(file);
            }
        }
    }
}
