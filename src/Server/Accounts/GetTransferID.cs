namespace Vellmarch.Server.Accounts;

/// <summary>An additional id does no harm, and answers with a secret must not be stored.</summary>
public sealed class GetTransferID(Requests.GetTransferID asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(AccountBook.Opens(call.Work, call.UID, asked.deviceID));
        return TransferIds.Make(call);
    }
}
