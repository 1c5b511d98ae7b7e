using Vellmarch.Server.Files;
using Vellmarch.Server.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

/// <summary>A player's account, with the rules for changing it.</summary>
public sealed partial class Player
{
    /// <summary>The most messages that wait for a player, who may never come back.</summary>
    private const int MostNews = 200;

    private readonly Work work;
    private readonly Tables tables;
    private readonly ServerTime now;

    private Player(Work work, Tables tables, ServerTime now, UserDataObject account) =>
        (this.work, this.tables, this.now, Account) = (work, tables, now, account);

    public UserDataObject Account { get; }

    public string UID => Account.UID!;

    public AvatarObject Avatar => work.Get<AvatarObject>(UID);

    /// <summary>The level of the player's own figure.</summary>
    public int Level => Units.Where(static unit => UnitDataObject.IsMyMainUnit(unit.id)).Select(LevelOf).Append(1).Max();

    /// <summary>The player with this id, or null when there is none or it has no figure yet.</summary>
    public static Player? Find(Work work, Tables tables, ServerTime now, string uid) =>
        work.Find<UserDataObject>(uid) is { } account ? new Player(work, tables, now, account) : null;

    /// <summary>Has the lobby show a message on the player's next visit.</summary>
    public void Announce(string type, string param = "")
    {
        List<EventQueueObject> queue = Account.eventQueue ??= [];
        if (!queue.Exists(entry => entry.type == type && entry.param == param))
            queue.Add(new EventQueueObject { type = type, param = param });
        queue.RemoveRange(0, Math.Max(0, queue.Count - MostNews));
    }
}
