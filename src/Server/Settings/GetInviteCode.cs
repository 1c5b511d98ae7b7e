namespace Vellmarch.Server.Settings;

public sealed class GetInviteCode : Query
{
    public override object Run(Call call) => InviteCodes.Get(call);
}
