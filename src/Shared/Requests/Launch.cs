namespace Vellmarch.Shared.Requests;

/// <summary>The digest of the archive of tables, with which clients check whether theirs is up to date.</summary>
[MayRunAgain]
public sealed record GetClientDataMD5 : Request<string>
{
    /// <summary>Not set: no player is logged in yet.</summary>
    public string? UID;
}

/// <summary>Tells a starting client which release the server runs and where the files are.</summary>
[MayRunAgain]
public sealed record GetClientInfo : Request<GetClientInfo.Info>
{
    /// <summary>Not set: no player is logged in yet.</summary>
    public string? UID;

    public sealed record Info(string fileurl, string game_server_version)
    {
        public string ca_server_address { get; init; } = "";
        public string ca_server_port { get; init; } = "";
        public string iosStoreURL { get; init; } = "";
        public string androidStoreURL { get; init; } = "";
        public string site_build_ver { get; init; } = "";

        /// <summary>Whether players who have a console may use its commands.</summary>
        public bool commands { get; init; }
    }
}

[MayRunAgain]
public sealed record GetServerTime : Request<string>
{
    /// <summary>Not set: no player is logged in yet.</summary>
    public string? UID;
}

/// <summary>A ticket with which the pages of the server know the player, for some minutes.</summary>
[MayRunAgain]
public sealed record GetWebTicket : Request<string>;
