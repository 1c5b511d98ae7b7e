using Vellmarch.Server.Files;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Launch;

public sealed class GetClientInfo : Command
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => new Requests.GetClientInfo.Info(call.Address + FileGateway.Root, Release.Version)
    {
        iosStoreURL = call.Server.DownloadPage, androidStoreURL = call.Server.DownloadPage,
        commands = call.Server.AllowsCommands,
    };
}
