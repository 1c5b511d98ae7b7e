using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Settings;

public sealed class GetPushData : Command
{
    public override object Run(Call call) => call.Work.Find<PushData>(call.UID) ?? new PushData();
}
