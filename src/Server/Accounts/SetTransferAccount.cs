using MadeAccount = Vellmarch.Server.Accounts.GetFreeAcountID.MadeAccount;

namespace Vellmarch.Server.Accounts;

/// <summary>A device that did not get the answer repeats the request, perhaps in a new session, and gets the same answer.</summary>
public sealed class SetTransferAccount(Requests.SetTransferAccount asked) : Command
{
    private const int MostTries = 5;

    public override bool IsForAnybody => true;

    public override object Run(Call call)
    {
        // Each move has a secret of its own.
        if (MadeAccount.Find(call.Work, asked.deviceID) is { } moved)
            return new Requests.SetTransferAccount.Moved(moved, 0);
        Refusal.Unless(call.Session.WrongTries < MostTries, Requests.SetTransferAccount.TooManyTries);
        if (TransferIds.Find(call.Work, asked.transferID, call.Now.Seconds) is not { } account)
        {
            call.Session.WrongTries++;
            return new Requests.SetTransferAccount.Moved("", 1);
        }
        AccountBook.ChangeSecret(call.Work, account, asked.deviceID);
        // A device that never gets the answer may ask for a new account with this secret, and must not lose the one that has come.
        MadeAccount.Note(call, asked.deviceID, account, Requests.SetTransferAccount.TooManyMoves);
        TransferIds.UseUp(call.Work, account);
        call.Server.Sessions.CloseAll(account);
        return new Requests.SetTransferAccount.Moved(account, 0);
    }
}
