namespace Vellmarch.Server.Accounts;

public sealed class Login(Requests.Login asked) : Command
{
    /// <summary>The answers on which clients offer a new account.</summary>
    private const string UnknownAccount = "-2", MovedAccount = "error_AccountMoved";

    public override bool IsForAnybody => true;

    public override object? Run(Call call)
    {
        if (!AccountBook.Opens(call.Work, asked.UID, asked.password))
            throw new Refusal(AccountBook.OpenedBefore(call.Work, asked.UID, asked.password) ? MovedAccount : UnknownAccount);
        call.Session.Account = asked.UID;
        return "ok";
    }
}
