using Vellmarch.Server.Files;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Launch;

/// <summary>Tells a starting client the server's release and the address of the files.</summary>
public sealed class GetClientInfo : Query
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => new Requests.GetClientInfo.Info(call.Address + FileGateway.Root, Release.Version)
    {
        iosStoreURL = call.Server.DownloadPage, androidStoreURL = call.Server.DownloadPage,
        commands = call.Server.AllowsCommands,
    };
}
