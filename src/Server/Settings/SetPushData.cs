using Vellmarch.Shared;

namespace Vellmarch.Server.Settings;

public sealed class SetPushData : Command
{
    private const int LongestToken = 4096;

    /// <summary>The record as JSON.</summary>
    public required string pushData;

    public override object Run(Call call)
    {
        Refusal.Unless(Json.TryRead(pushData, out PushData? wanted) && (wanted.PushID?.Length ?? 0) <= LongestToken);
        call.Work.Put(call.UID, wanted);
        return wanted;
    }
}
