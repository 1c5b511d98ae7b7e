namespace Vellmarch.Server.Units;

/// <summary>Keeps units from being dismissed, or lets them go again.</summary>
public sealed class CommitLockUnits(Requests.CommitLockUnits asked) : Command
{
    public override object Run(Call call)
    {
        foreach (int id in asked.unitIDArr)
            call.Player.OwnUnit(id).locked = asked.setLock;
        return call.Player.Account;
    }
}
