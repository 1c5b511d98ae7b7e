namespace Vellmarch.Engine.Assets;

/// <summary>What a package holds, as written in its "manifest.json".</summary>
public sealed record PackageManifest
{
    public string Name { get; init; } = "";

    /// <summary>A hash of the package's files.</summary>
    public string Hash { get; init; } = "";

    /// <summary>Names of the packages that this one needs.</summary>
    public string[] Needs { get; init; } = [];

    public PackedAsset[] Assets { get; init; } = [];
}

/// <summary>One asset of a package.</summary>
public sealed record PackedAsset
{
    /// <summary>The path by which the game asks for it, with its ending.</summary>
    public string Path { get; init; } = "";

    /// <summary>Further paths that mean the same thing.</summary>
    public string[] Aliases { get; init; } = [];

    /// <summary>The file, counted from the package's folder.</summary>
    public string File { get; init; } = "";

    public long Size { get; init; }

    public uint Crc { get; init; }
}
