namespace Vellmarch.Server.Launch;

public sealed class GetClientDataMD5 : Command
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => call.Server.MasterData.Digest;
}
