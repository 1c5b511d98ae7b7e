namespace Vellmarch.Server.Accounts;

/// <summary>Makes an account for a new player. Avatar and starting goods come later.</summary>
public sealed class GetFreeAcountID(Requests.GetFreeAcountID asked) : Command
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) =>
        new Requests.GetFreeAcountID.Made(AccountBook.Add(call.Work, asked.deviceID, call.Now.Seconds));
}
