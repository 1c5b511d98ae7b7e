using Vellmarch.Shared;

namespace Vellmarch.Server.Files;

/// <summary>The world's tables for the server's own rules, each read on first use.</summary>
public sealed partial class Tables(string folder, ILogger log)
{
    private readonly Dictionary<string, object> read = [];

    public ContentFolder Content { get; } = new(folder) { Complain = problem => log.LogError("{Problem}", problem) };

    /// <summary>A table as a record or a list of rows; an empty one where there is none.</summary>
    public T Get<T>(string path) where T : class, new() => Read<T>("StaticData/" + path);

    public List<T> Rows<T>(string path) => Get<List<T>>(path);

    /// <summary>A table that clients never see: prices, gifts, what new players own.</summary>
    public T Own<T>(string path) where T : class, new() => Read<T>("Server/" + path);

    public List<T> OwnRows<T>(string path) => Own<List<T>>(path);

    private T Read<T>(string path) where T : class, new()
    {
        lock (read)
        {
            if (read.TryGetValue(path, out object? known))
                return (T)known;
            string? text = Content.Read(path);
            if (text is null)
                log.LogWarning("There is no table {Path}", path);
            T table = text is null ? new T() : Json.Read<T>(text) ?? new T();
            read[path] = table;
            return table;
        }
    }
}
