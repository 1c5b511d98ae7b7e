namespace Vellmarch.Server.Launch;

public sealed class GetClientDataMD5 : Query
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => call.Server.MasterData.Digest;
}
