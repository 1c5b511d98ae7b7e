namespace Vellmarch.Art.Baking;

/// <summary>
/// One asset that our own code makes: a model, a clip, a picture, a sound. The <see cref="Oven"/> runs the jobs on all cores,
/// leaves alone what has not changed, and lays the files out as packages that the engine's asset store can mount.
/// </summary>
/// <remarks>
/// To add assets, write a class beside <c>Sound/SoundJobs.cs</c> that lists them, and name it in <c>Program.cs</c>:
/// <code>
/// public static class TreeJobs
/// {
///     private static readonly SourceFolder Source = SourceFolder.Of("Art/Trees", "Skin/Shapes");
///
///     public static IEnumerable&lt;BakeJob&gt; All =>
///         Trees.All.Select(tree => new BakeJob("trees", $"Tiles/{tree.Name}.glb", Source, () => ModelFile.Pack(tree.Grow())));
/// }
/// </code>
/// <list type="bullet">
/// <item><description><b>Which package?</b> The one that the client's <c>PackageNames</c> gives for the path. A package is loaded
/// as a whole by clients that download, so what is needed together belongs together.</description></item>
/// <item><description><b>When is it made again?</b> When a source file changes below one of the folders that are named to
/// <see cref="SourceFolder.Of"/>. <see cref="SourceFolder.Behind"/> finds the files by itself, by what the named ones are made with.
/// Where one file makes many things out of data, put the data into <see cref="Recipe"/>: then a change of one row makes one
/// asset.</description></item>
/// <item><description><b>What may it cost?</b> Everything together takes less than three minutes on eight cores and 150 MB.
/// <c>dotnet run --project src/Art -- bake trees</c> makes the assets whose path or package has "trees" in it, whether they have
/// changed or not, and says how long it took.</description></item>
/// <item><description><b>Twice the same?</b> Yes: dice have a fixed seed, or else players download everything anew.</description></item>
/// </list>
/// </remarks>
/// <param name="Package">The package that it travels in.</param>
/// <param name="Path">The path by which the game asks for it, with its ending. Its case does not matter.</param>
/// <param name="Source">The source code that makes it; a change makes the asset again.</param>
/// <param name="Make">Makes the file. Jobs run side by side, so they must not share anything that changes.</param>
public sealed record BakeJob(string Package, string Path, SourceFolder Source, Func<byte[]> Make)
{
    /// <summary>Other paths that mean the same asset.</summary>
    public string[] Aliases { get; init; } = [];

    /// <summary>Further data that the asset is made of, such as a row of a table.</summary>
    public string Recipe { get; init; } = "";

    /// <summary>Jobs that take long are begun first.</summary>
    public bool IsLong { get; init; }

    /// <summary>About how long it takes, compared with others.</summary>
    internal int Weight => IsLong ? 150 : Path.EndsWith(".webp", StringComparison.Ordinal) ? 10 : 1;

    /// <summary>Changes whenever the sources or the recipe of the asset change.</summary>
    public string Digest => Digests.Of(Source.Digest + Recipe);
}
