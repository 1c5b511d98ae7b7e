using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Settings;

public sealed class SetPushData(Requests.SetPushData asked) : Command
{
    private const int LongestToken = 512;

    public override object Run(Call call)
    {
        Refusal.Unless(Json.TryRead(asked.pushData, out PushData? wanted) && (wanted.PushID?.Length ?? 0) <= LongestToken);
        call.Work.Put(call.UID, wanted);
        return wanted;
    }
}
