using Vellmarch.Server.Files;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Launch;

/// <summary>Tells a client that starts which release the server runs and where the files lie.</summary>
public sealed class GetClientInfo : Query
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => new Requests.GetClientInfo.Info(call.Address + FileGateway.Root, Release.Version);
}
