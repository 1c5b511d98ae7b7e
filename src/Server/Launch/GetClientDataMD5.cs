namespace Vellmarch.Server.Launch;

/// <summary>The digest of the archive of tables, by which clients see whether theirs is up to date.</summary>
public sealed class GetClientDataMD5 : Query
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => call.Server.MasterData.Digest;
}
