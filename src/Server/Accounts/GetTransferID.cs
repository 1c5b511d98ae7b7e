namespace Vellmarch.Server.Accounts;

/// <summary>
/// Gives a text that stands for the player's account. Clients send it with later commands, and show it to players who want
/// to go on playing on another device.
/// </summary>
public sealed class GetTransferID(Requests.GetTransferID asked) : Command
{
    /// <summary>One id more does no harm, and answers that hold a secret are not to be stored.</summary>
    public override bool MayRunAgain => true;

    public override object Run(Call call)
    {
        Refusal.Unless(AccountBook.Opens(call.Work, call.UID, asked.deviceID));
        return TransferIds.Make(call.Work, call.UID, call.Now.Seconds);
    }
}
