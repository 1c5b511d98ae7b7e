namespace Vellmarch.Server.Units;

public sealed class CommitLockUnits(Requests.CommitLockUnits asked) : Command
{
    public override object Run(Call call)
    {
        foreach (int id in asked.unitIDArr)
            call.Player.OwnUnit(id).locked = asked.setLock;
        return call.Player.Document;
    }
}
