using System.IO.Compression;
using System.Text.Json;

namespace Vellmarch.Engine.Assets;

/// <summary>A set of assets that come together: a folder, or the same folder packed into one file.</summary>
public sealed class AssetPackage : IDisposable
{
    public const string ManifestFile = "manifest.json";

    private const long LargestFile = 512 << 20;

    /// <summary>Refuses null in the file for properties that may not be null.</summary>
    private static readonly JsonSerializerOptions Format = new(JsonSerializerOptions.Web) { RespectNullableAnnotations = true };

    private readonly string? folder;
    private readonly ZipArchive? archive;
    private readonly Lock reading = new();

    private AssetPackage(string? folder, ZipArchive? archive, PackageManifest manifest) =>
        (this.folder, this.archive, Manifest) = (folder, archive, manifest);

    public PackageManifest Manifest { get; }

    public string Name => Manifest.Name;

    /// <summary>Opens a package; null, with a line in the log, when there is none or it is broken.</summary>
    public static AssetPackage? Open(string path)
    {
        ZipArchive? archive = null;
        try
        {
            if (Directory.Exists(path))
                return new AssetPackage(path, null, Read(File.ReadAllBytes(Path.Combine(path, ManifestFile))));
            archive = ZipFile.OpenRead(path);
            ZipArchiveEntry entry = archive.GetEntry(ManifestFile) ?? throw new InvalidDataException("it has no manifest");
            return new AssetPackage(null, archive, Read(ReadWhole(entry)));
        }
        catch (Exception error)
        {
            archive?.Dispose();
            Log.Error($"The package '{path}' cannot be opened: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads an asset. A folder can be read again at any time, unlike a download, which a newer one may replace.</summary>
    public AssetData ReadData(PackedAsset asset) => new(asset.Path, Read(asset)) { File = archive is null ? PlaceOf(asset) : null };

    /// <exception cref="IOException">The file is missing or damaged, or lies outside of the package.</exception>
    public byte[] Read(PackedAsset asset)
    {
        if (archive != null)
        {
            ZipArchiveEntry entry = archive.GetEntry(asset.File) ?? throw new FileNotFoundException($"{asset.File} is missing");
            try
            {
                lock (reading)
                    return ReadWhole(entry);
            }
            catch (InvalidDataException damage)
            {
                throw new IOException($"{asset.File} is damaged", damage);
            }
        }
        return File.ReadAllBytes(PlaceOf(asset));
    }

    public void Dispose() => archive?.Dispose();

    private string PlaceOf(PackedAsset asset) =>
        Folders.Below(folder!, asset.File) ?? throw new IOException($"{asset.File} leads out of the package");

    private static PackageManifest Read(byte[] manifest)
    {
        PackageManifest read = JsonSerializer.Deserialize<PackageManifest>(manifest, Format)
            ?? throw new InvalidDataException("its manifest is empty");
        return Array.Exists(read.Assets, static asset => asset is null || Array.Exists(asset.Aliases, static alias => alias is null))
            ? throw new InvalidDataException("its manifest has a gap")
            : read;
    }

    private static byte[] ReadWhole(ZipArchiveEntry entry)
    {
        if (entry.Length > LargestFile)
            throw new InvalidDataException($"{entry.FullName} is far too large");
        byte[] bytes = new byte[entry.Length];
        using Stream stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }
}
