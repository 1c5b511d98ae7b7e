namespace Vellmarch.Server.Units;

/// <summary>Keeps units from being dismissed, or lets them go again.</summary>
public sealed class CommitLockUnits : Command
{
    public required List<int> unitIDArr;
    public required bool setLock;

    public override object Run(Call call)
    {
        foreach (int id in unitIDArr)
            call.Player.OwnUnit(id).locked = setLock;
        return call.Player.Account;
    }
}
