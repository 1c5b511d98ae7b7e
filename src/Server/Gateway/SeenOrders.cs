namespace Vellmarch.Server.Gateway;

/// <summary>Which orders of a player each of their devices knows of. Who was never seen before counts as up to date.</summary>
public sealed class SeenOrders
{
    /// <summary>The devices that are told apart. Each start of the game counts as another one.</summary>
    private const int MostDevices = 4;

    /// <summary>The last session of each device, and the number of the last order that it knows of.</summary>
    private readonly List<(Session Session, int Known)> devices = [];
    private int last;

    /// <summary>Notes an order, which only the device that gave it knows of.</summary>
    public void Add(Session giver)
    {
        last++;
        CatchUp(giver);
    }

    /// <summary>Notes that a device learns of all orders.</summary>
    /// <returns>Whether it knew them already.</returns>
    public bool CatchUp(Session session)
    {
        int found = devices.FindLastIndex(one => IsSameDevice(one.Session, session));
        bool isUpToDate = found < 0 || devices[found].Known == last;
        devices.RemoveAll(one => IsSameDevice(one.Session, session));
        devices.Add((session, last));
        if (devices.Count > MostDevices)
            devices.RemoveAt(0);
        return isUpToDate;
    }

    /// <summary>A device sends the same transfer id in its next session, which it opens each hour.</summary>
    private static bool IsSameDevice(Session one, Session other) => one == other || one.Proof != "" && one.Proof == other.Proof;
}
