using System.Collections.Concurrent;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Assets;

/// <summary>
/// Everything that can be loaded by its path: pictures, models, clips, sounds, texts. Paths mean the same whatever their
/// case, and the ending can be left out. A missing asset is null, never an error.
/// </summary>
public static class AssetStore
{
    private static readonly ConcurrentDictionary<string, Place> Places = new(StringComparer.OrdinalIgnoreCase);
    private static readonly ConcurrentDictionary<(Type, Place), Kept> Loaded = new();
    private static readonly ConcurrentDictionary<string, bool> Missed = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<Type, Reader> Readers = [];
    private static readonly List<AssetPackage> Packages = [];

    private sealed class Place(AssetPackage package, PackedAsset asset)
    {
        public AssetPackage Package => package;

        public PackedAsset Asset => asset;
    }

    private sealed record Reader(string[] Endings, Func<AssetData, object?> Read, Func<string, object>? StandIn);

    /// <summary>A loaded asset. It is kept until unused assets are released, and found again as long as other code refers to it.</summary>
    private sealed class Kept
    {
        private readonly WeakReference<object?> weak = new(null);
        private object? strong;
        private bool isBroken;

        /// <summary>The first call reads the asset; calls made meanwhile wait for its result.</summary>
        public object? Get(Func<object?> read)
        {
            lock (weak)
            {
                if (strong is null && weak.TryGetTarget(out object? alive))
                    strong = alive;
                if (strong is null && !isBroken)
                {
                    strong = read();
                    isBroken = strong is null;
                    weak.SetTarget(strong);
                }
                return strong;
            }
        }

        public void LetGo()
        {
            lock (weak)
                strong = null;
        }
    }

    static AssetStore()
    {
        AddReader([".png", ".jpg", ".webp"], data => Texture.Decode(data.Path, data.Bytes, data.Again), StandIns.Picture);
        AddReader([SpriteSheet.Ending], SpriteSheet.Read, static path => new SpriteAtlas(path));
        AddReader([".txt", ".json"], static data => new TextAsset(data.Path, data.Text));
        AddReader([".glb"], static data => ModelReader.Read(data.Path, data.Bytes), StandInModel.Make);
        AddReader([".glb"], static data => ClipReader.Read(data.Path, data.Bytes));
        AddReader([".json"], static data => EffectReader.Read(data.Text));
        AddReader(Sound.Endings, Sound.Read);
    }

    /// <summary>Sets how a kind of asset is read. Readers run on other threads, too.</summary>
    /// <param name="standIn">Makes something that shows plainly that the file is broken.</param>
    public static void AddReader<T>(string[] endings, Func<AssetData, T?> read, Func<string, T>? standIn = null) where T : class =>
        Readers[typeof(T)] = new Reader(endings, read, standIn);

    // ---- Packages

    public static AssetPackage? FindPackage(string name) =>
        Packages.FindLast(package => package.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Adds a package's assets; its paths win over those of packages that were there before.</summary>
    public static void Mount(AssetPackage package)
    {
        Packages.Add(package);
        AddPaths(package, covers: true);
    }

    /// <summary>Adds the package in a folder or file; nothing if there is none.</summary>
    public static void MountAt(string? path)
    {
        if (path is not null && AssetPackage.Open(path) is { } package)
            Mount(package);
    }

    /// <summary>Adds all packages below a folder.</summary>
    /// <returns>How many there were.</returns>
    public static int MountAll(string folder)
    {
        int before = Packages.Count;
        if (Directory.Exists(folder))
        {
            IEnumerable<string> manifests = Directory.EnumerateFiles(folder, AssetPackage.ManifestFile, SearchOption.AllDirectories);
            foreach (string manifest in manifests.Order(StringComparer.Ordinal))
                MountAt(Path.GetDirectoryName(manifest));
        }
        foreach (AssetPackage package in Packages)
        {
            foreach (string needed in package.Manifest.Needs.Where(static needed => FindPackage(needed) is null))
                Log.Warning($"The package '{package.Name}' needs '{needed}', which is not there.");
        }
        return Packages.Count - before;
    }

    /// <summary>Takes a package's paths away, and those that it had covered come back. Assets in use stay alive.</summary>
    public static void Unmount(AssetPackage package)
    {
        if (!Packages.Remove(package))
            return;
        foreach ((Type, Place Place) key in Loaded.Keys.Where(key => key.Item2.Package == package))
            Loaded.TryRemove(key, out _);
        foreach ((string path, _) in Places.Where(entry => entry.Value.Package == package))
            Places.TryRemove(path, out _);
        foreach (AssetPackage other in Packages.AsEnumerable().Reverse())
            AddPaths(other, covers: false);
        package.Dispose();
    }

    /// <summary>Puts a newer version of a package in the place of an older one: those that covered it still do.</summary>
    public static void Replace(AssetPackage older, AssetPackage newer)
    {
        Packages.Insert(Packages.IndexOf(older) + 1, newer);
        Unmount(older);
        foreach (AssetPackage package in Packages.SkipWhile(package => package != newer))
            AddPaths(package, covers: true);
    }

    // ---- Assets

    public static bool Exists<T>(string path) where T : class => FindPlace(typeof(T), path) != null;

    /// <summary>The paths of all assets below a folder, with their endings.</summary>
    public static IEnumerable<string> PathsBelow(string folder) =>
        Places.Keys.Where(path => path.StartsWith(folder, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.OrdinalIgnoreCase);

    /// <summary>The asset at a path, or null when there is none of that kind.</summary>
    public static T? Load<T>(string? path) where T : class
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (FindPlace(typeof(T), path) is not { } place)
        {
            if (Missed.TryAdd(path, true))
                Log.Info($"There is no {typeof(T).Name} '{path}'.");
            return null;
        }
        return (T?)Loaded.GetOrAdd((typeof(T), place), static _ => new Kept()).Get(() => Read<T>(place));
    }

    /// <summary>The asset of a package by its name alone, or null.</summary>
    public static T? LoadFrom<T>(string package, string? name) where T : class
    {
        if (string.IsNullOrEmpty(name) || FindPackage(package) is not { } found || !Readers.TryGetValue(typeof(T), out Reader? reader))
            return null;
        PackedAsset? asset = Array.Find(found.Manifest.Assets, asset =>
            Path.GetFileNameWithoutExtension(asset.Path).Equals(name, StringComparison.OrdinalIgnoreCase)
            && reader.Endings.Contains(Path.GetExtension(asset.Path), StringComparer.OrdinalIgnoreCase));
        return Load<T>(asset?.Path);
    }

    /// <summary>The content of a file, for assets that consist of several; null for none. The path needs its ending.</summary>
    public static AssetData? ReadFile(string path) =>
        Places.TryGetValue(path, out Place? place) ? place.Package.ReadData(place.Asset) : null;

    /// <summary>Loads an asset on another thread; a routine can wait for it.</summary>
    public static AssetLoad<T> LoadLater<T>(string path) where T : class => new(() => Load<T>(path));

    /// <summary>Releases all assets that no other code refers to. Their memory is freed when it is needed.</summary>
    public static void ReleaseUnused()
    {
        foreach (Kept kept in Loaded.Values)
            kept.LetGo();
    }

    /// <summary>Removes all packages and everything that was loaded; for tests.</summary>
    public static void Clear()
    {
        foreach (AssetPackage package in Packages)
            package.Dispose();
        Packages.Clear();
        Places.Clear();
        Loaded.Clear();
        Missed.Clear();
    }

    private static void AddPaths(AssetPackage package, bool covers)
    {
        foreach (PackedAsset asset in package.Manifest.Assets)
        {
            Place place = new(package, asset);
            foreach (string path in asset.Aliases.Prepend(asset.Path))
            {
                if (covers)
                    Places[path] = place;
                else
                    Places.TryAdd(path, place);
            }
        }
        Missed.Clear();
    }

    private static T? Read<T>(Place place) where T : class
    {
        Reader reader = Readers[typeof(T)];
        try
        {
            return (T?)reader.Read(place.Package.ReadData(place.Asset))
                ?? throw new InvalidDataException("it cannot be read");
        }
        catch (Exception error)
        {
            Log.Error($"The asset '{place.Asset.Path}' of package '{place.Package.Name}' is broken: {error.Message}");
            return (T?)reader.StandIn?.Invoke(place.Asset.Path);
        }
    }

    private static Place? FindPlace(Type kind, string path)
    {
        if (!Readers.TryGetValue(kind, out Reader? reader))
            return null;
        foreach (string ending in reader.Endings)
        {
            if (Places.TryGetValue(path.EndsWith(ending, StringComparison.OrdinalIgnoreCase) ? path : path + ending, out Place? place))
                return place;
        }
        return null;
    }
}
