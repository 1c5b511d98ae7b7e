namespace Vellmarch.Server.Accounts;

/// <summary>Moves an account to the device that knows its transfer id. The former device can no longer open it.</summary>
public sealed class SetTransferAccount : Command
{
    private const int MostTries = 5;

    public required string deviceID;
    public required string transferID;

    public override bool IsForAnybody => true;

    /// <param name="code">1 for a wrong transfer id.</param>
    public sealed record Moved(string UID, int code);

    public override object Run(Call call)
    {
        Refusal.Unless(call.Session.WrongTries < MostTries, "error_TooManyTries");
        if (TransferIds.Find(call.Work, transferID, call.Now.Seconds) is not { } account)
        {
            call.Session.WrongTries++;
            return new Moved("", 1);
        }
        AccountBook.ChangeSecret(call.Work, account, deviceID);
        TransferIds.Forget(call.Work, account);
        call.Server.Sessions.CloseAll(account);
        return new Moved(account, 0);
    }
}
