namespace Vellmarch.Server.Accounts;

/// <summary>Makes an account for a new player. Avatar and starting goods come later.</summary>
public sealed class GetFreeAcountID : Command
{
    /// <summary>The secret that will open the account.</summary>
    public required string deviceID;

    public override bool IsForAnybody => true;

    public sealed record Made(string newID);

    public override object Run(Call call) => new Made(AccountBook.Add(call.Work, deviceID, call.Now.Seconds));
}
