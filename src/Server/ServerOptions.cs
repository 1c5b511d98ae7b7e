using System.Net;

namespace Vellmarch.Server;

/// <summary>How a server is set up.</summary>
public sealed record ServerOptions
{
    /// <summary>Where accounts and settings are kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The world's tables.</summary>
    public string ContentFolder { get; init; } = ShippedFolders.Content;

    /// <summary>The baked models, pictures and sounds. Without the folder no packages are offered.</summary>
    public string AssetsFolder { get; init; } = ShippedFolders.Assets;

    /// <summary>Who can reach the server: by default this machine alone.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>New players begin as if they had played for some weeks, which fills the pages of which pictures are taken.</summary>
    public bool AreSeasoned { get; init; }

    /// <summary>Victories count without a battle: for tests of what comes after one.</summary>
    public bool BelievesVictories { get; init; }

    /// <summary>Hears of everything that goes wrong.</summary>
    public Action<string>? Complain { get; init; }
}
