namespace Vellmarch.Art.Baking;

/// <summary>One asset that our own code makes.</summary>
/// <param name="Package">The package that it travels in.</param>
/// <param name="Path">The path by which the game asks for it, with its ending.</param>
/// <param name="Source">The code that decides how it turns out; it is made again when that code changes.</param>
/// <param name="Make">Makes the file. Jobs run side by side on all cores, so they must not share anything that changes.</param>
public sealed record BakeJob(string Package, string Path, SourceFolder Source, Func<byte[]> Make)
{
    /// <summary>Other paths that mean the same asset.</summary>
    public string[] Aliases { get; init; } = [];

    /// <summary>Whatever else decides how it turns out, such as a row of a table.</summary>
    public string Recipe { get; init; } = "";

    /// <summary>Jobs that take long are begun first.</summary>
    public bool IsLong { get; init; }
}
