using Vellmarch.Server.Gateway;

namespace Vellmarch.Server.Accounts;

public sealed class Login(Requests.Login asked) : Command
{
    public override bool IsForAnybody => true;

    public override object? Run(Call call)
    {
        if (!AccountBook.Opens(call.Work, asked.UID, asked.password))
        {
            throw new Refusal(AccountBook.OpenedBefore(call.Work, asked.UID, asked.password)
                ? Requests.Login.MovedAccount : Requests.Login.UnknownAccount);
        }
        call.Session.Account = asked.UID;
        Replies.DropOld(call);
        return "ok";
    }
}
