namespace Vellmarch.Server.Settings;

public sealed class GetInviteCode : Command
{
    public override object Run(Call call) => InviteCodes.Get(call);
}
