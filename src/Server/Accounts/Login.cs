namespace Vellmarch.Server.Accounts;

/// <summary>Binds the session to an account.</summary>
public sealed class Login : Command
{
    /// <summary>Clients offer a new account when they read this.</summary>
    private const string UnknownAccount = "-2";

    public required string UID;
    public required string password;

    public override bool IsForAnybody => true;

    public override bool MayRunAgain => true;

    public override object? Run(Call call)
    {
        Refusal.Unless(AccountBook.Opens(call.Work, UID, password), UnknownAccount);
        call.Session.Account = UID;
        return "ok";
    }
}
