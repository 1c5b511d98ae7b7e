using System.Net;

namespace Vellmarch.Server;

/// <summary>The options of a server.</summary>
public sealed record ServerOptions
{
    /// <summary>Where accounts and settings are kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder of the world's tables.</summary>
    public string ContentFolder { get; init; } = ShippedFolders.Content;

    /// <summary>The folder of the baked models, pictures and sounds. Without it, no packages are offered.</summary>
    public string AssetsFolder { get; init; } = ShippedFolders.Assets;

    /// <summary>The address to listen on: by default, only this machine can reach the server.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>The port; 0 for any free one.</summary>
    public int Port { get; init; }

    /// <summary>The address by which players elsewhere reach the server; null for that of the machine.</summary>
    public Uri? PublicAddress { get; init; }

    /// <summary>The time, and the time zone in which days begin.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Whether new players begin with the progress of some weeks, which fills the pages for screenshots.</summary>
    public bool AreSeasoned { get; init; }

    /// <summary>Whether victories count without a battle, for tests of what follows one.</summary>
    public bool BelievesVictories { get; init; }

    /// <summary>The page where players find the current version of the game; it opens for those whose game is too old.</summary>
    public string DownloadPage { get; init; } = "";

    /// <summary>Whether players who started their game with a console may use its commands.</summary>
    public bool AllowsCommands { get; init; }

    /// <summary>Receives all errors and warnings.</summary>
    public Action<string>? Complain { get; init; }
}
