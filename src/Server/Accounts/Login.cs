namespace Vellmarch.Server.Accounts;

public sealed class Login(Requests.Login asked) : Command
{
    /// <summary>The answer on which clients offer a new account.</summary>
    private const string UnknownAccount = "-2";

    public override bool IsForAnybody => true;

    public override bool MayRunAgain => true;

    public override object? Run(Call call)
    {
        Refusal.Unless(AccountBook.Opens(call.Work, asked.UID, asked.password), UnknownAccount);
        call.Session.Account = asked.UID;
        return "ok";
    }
}
