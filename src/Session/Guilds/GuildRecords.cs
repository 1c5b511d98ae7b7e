using Vellmarch.Shared.Account;

namespace Vellmarch.Session;

/// <summary>The player's guild and its buildings, as last sent by the server.</summary>
public sealed class GuildRecords
{
    /// <summary>The player's guild; null without one.</summary>
    public KnightsGuildObject? Own
    {
        get;
        set => Topics.Renew(ref field, value, Topic.Guild);
    }

    public List<KnightsGuildBuilding> Buildings
    {
        get;
        set => Topics.Renew(ref field, value, Topic.Guild);
    } = [];

    public KnightGuildDungeon Dungeon { get; } = new();

    public KnightGuildArena Arena { get; } = new();

    /// <summary>Forgets the guild after the player has left it.</summary>
    public void Clear()
    {
        (Own, Buildings) = (null, []);
        Dungeon.Clear();
        Arena.Clear();
    }
}
