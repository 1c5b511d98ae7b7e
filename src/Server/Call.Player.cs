using Vellmarch.Server.People;
using Vellmarch.Server.Players;

namespace Vellmarch.Server;

public sealed partial class Call
{
    /// <summary>The player who sent the command. Players without a figure are refused.</summary>
    public Player Player => field ??= FindPlayer(UID) ?? throw new Refusal("error_NoAvatar");

    /// <summary>Any player; null for an unknown id.</summary>
    public Player? FindPlayer(string uid) => Player.Find(Work, Server.Tables, Now, uid);

    /// <summary>The players with these ids; unknown ones are left out.</summary>
    public IEnumerable<Player> FindPlayers(IEnumerable<string> uids) => uids.Select(FindPlayer).OfType<Player>();

    /// <summary>Whether the server controls this player.</summary>
    public bool IsNeighbour(string? uid) => Neighbours.Find(Tables, uid) != null;
}
