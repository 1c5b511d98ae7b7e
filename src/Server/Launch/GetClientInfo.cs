using Vellmarch.Server.Files;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Launch;

/// <summary>Tells a client that starts which release the server runs and where the files lie.</summary>
public sealed class GetClientInfo : Query
{
    public override bool IsForAnybody => true;

    public sealed record Info(string fileurl, string game_server_version)
    {
        public string ca_server_address { get; init; } = "";
        public string ca_server_port { get; init; } = "";
        public string iosStoreURL { get; init; } = "";
        public string androidStoreURL { get; init; } = "";
        public string site_build_ver { get; init; } = "";
    }

    public override object Run(Call call) => new Info($"http://{call.Host}{FileGateway.Root}", Release.Version);
}
