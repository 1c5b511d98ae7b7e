using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Makes all assets and lays them out as packages: a folder each, with a manifest. What has not changed since the last
/// time is left as it is.
/// </summary>
public sealed class Oven(string folder)
{
    private const string NotesFile = "baked.json";

    private static readonly JsonSerializerOptions Readable = new(JsonSerializerOptions.Web) { WriteIndented = true };

    /// <returns>The faults; none when everything was made.</returns>
    public IReadOnlyCollection<string> Bake(IReadOnlyCollection<BakeJob> jobs)
    {
        Stopwatch watch = Stopwatch.StartNew();
        Dictionary<string, string> notes = ReadNotes();
        Dictionary<BakeJob, string> digests = jobs.ToDictionary(job => job, job => $"{job.Source.Digest} {job.Recipe}");
        BakeJob[] due = [.. jobs.Where(job => notes.GetValueOrDefault(job.Path) != digests[job] || !File.Exists(FileOf(job))).OrderByDescending(job => job.IsLong)];

        ConcurrentBag<string> faults = [];
        Parallel.ForEach(Partitioner.Create(due, EnumerablePartitionerOptions.NoBuffering), job =>
        {
            try
            {
                byte[] bytes = job.Make();
                Directory.CreateDirectory(Path.GetDirectoryName(FileOf(job))!);
                File.WriteAllBytes(FileOf(job), bytes);
            }
            catch (Exception error)
            {
                faults.Add($"{job.Path}: {error}");
            }
        });

        foreach (IGrouping<string, BakeJob> package in jobs.GroupBy(job => job.Package))
            WriteManifest(package.Key, [.. package.Where(job => File.Exists(FileOf(job)))]);
        RemoveStrangers(jobs);
        if (faults.IsEmpty)
            File.WriteAllText(Path.Combine(folder, NotesFile), JsonSerializer.Serialize(digests.ToDictionary(pair => pair.Key.Path, pair => pair.Value), Readable));
        Console.WriteLine($"{due.Length} of {jobs.Count} assets made in {watch.Elapsed.TotalSeconds:0.0} s");
        return faults;
    }

    private string FileOf(BakeJob job) => Path.Combine(folder, job.Package, job.Path);

    private Dictionary<string, string> ReadNotes()
    {
        string file = Path.Combine(folder, NotesFile);
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? [] : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private void WriteManifest(string name, BakeJob[] jobs)
    {
        PackedAsset[] assets = [.. jobs.OrderBy(job => job.Path, StringComparer.Ordinal).Select(job =>
        {
            byte[] bytes = File.ReadAllBytes(FileOf(job));
            return new PackedAsset { Path = job.Path, Aliases = job.Aliases, File = job.Path, Size = bytes.Length, Crc = Crc32.HashToUInt32(bytes) };
        })];
        string content = string.Join('\n', assets.Select(asset => $"{asset.Path} {asset.Crc} {string.Join(' ', asset.Aliases)}"));
        PackageManifest manifest = new()
        {
            Name = name, Hash = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(content))), Assets = assets,
        };
        File.WriteAllText(Path.Combine(folder, name, AssetPackage.ManifestFile), JsonSerializer.Serialize(manifest, Readable));
    }

    /// <summary>Deletes what no job makes any more.</summary>
    private void RemoveStrangers(IReadOnlyCollection<BakeJob> jobs)
    {
        HashSet<string> known = [.. jobs.Select(job => Path.GetFullPath(FileOf(job)))];
        foreach (string package in jobs.Select(job => job.Package).Distinct())
            known.Add(Path.GetFullPath(Path.Combine(folder, package, AssetPackage.ManifestFile)));
        known.Add(Path.GetFullPath(Path.Combine(folder, NotesFile)));
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Where(file => !known.Contains(Path.GetFullPath(file))))
            File.Delete(file);
    }
}
