using System.Text;

namespace Vellmarch.Engine.Assets;

/// <summary>The content of an asset's file, as a reader gets it.</summary>
public readonly record struct AssetData(string Path, byte[] Bytes)
{
    /// <summary>The file on the disk, for assets that would rather not hold its content; null if it may be gone later.</summary>
    public string? File { get; init; }

    /// <summary>Reads the file again; null if it may be gone by then.</summary>
    public Func<byte[]>? Again => File is { } file ? () => System.IO.File.ReadAllBytes(file) : null;

    public string Text
    {
        get
        {
            ReadOnlySpan<byte> bytes = Bytes;
            return Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
        }
    }
}

/// <summary>A text that came as an asset.</summary>
public sealed record TextAsset(string Path, string Text);

/// <summary>An asset that another thread is loading.</summary>
public sealed class AssetLoad<T> : IOperation where T : class
{
    private volatile bool done;
    private T? asset;

    public AssetLoad(Func<T?> load) => BackgroundWork.Run(() =>
    {
        try
        {
            asset = load();
        }
        catch (Exception error)
        {
            Log.Error($"A {typeof(T).Name} could not be made", error);
        }
        finally
        {
            done = true;
        }
        return Task.CompletedTask;
    });

    public bool IsDone => done;

    /// <summary>The asset; null while it is loading, and if there is none.</summary>
    public T? Asset => done ? asset : null;
}
