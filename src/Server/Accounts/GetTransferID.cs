namespace Vellmarch.Server.Accounts;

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
