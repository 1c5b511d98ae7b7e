namespace Vellmarch.Server.Accounts;

/// <summary>
/// Creates an id that stands for the player's account. Clients send it with later commands, and show it to players who want to continue on
/// another device.
/// </summary>
public sealed class GetTransferID(Requests.GetTransferID asked) : Command
{
    /// <summary>An additional id does no harm, and answers with a secret must not be stored.</summary>
    public override bool MayRunAgain => true;

    public override object Run(Call call)
    {
        Refusal.Unless(AccountBook.Opens(call.Work, call.UID, asked.deviceID));
        return TransferIds.Make(call.Work, call.UID, call.Now.Seconds);
    }
}
