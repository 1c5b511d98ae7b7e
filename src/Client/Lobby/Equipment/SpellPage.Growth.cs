using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>How far the songs of the book have grown.</summary>
public sealed partial class SpellPage
{
    /// <summary>The book as the server keeps it.</summary>
    public sealed class SpellPageData
    {
        public List<SpellPageDatum>? pages { get; set; }
    }

    public sealed class SpellPageDatum
    {
        public int id { get; set; }

        /// <summary>The items that were put in.</summary>
        public List<int>? collections { get; set; }

        /// <summary>When it was last harvested.</summary>
        public string? lastUsedTime { get; set; }
    }

    /// <summary>Whether everything that a page needs has been put in.</summary>
    public static bool SpellCollected(SpellPageDatum? spd, SpellObject so) =>
        spd is not null && (so.pagingCollection ?? []).All(item => spd.collections?.Contains(item) == true);

    /// <returns>From 0, just harvested, to 1, ripe; -1 for a page that does not grow yet.</returns>
    public static float SpellProgressInRatio(SpellPageDatum? spd, SpellObject so)
    {
        if (!SpellCollected(spd, so))
            return -1;
        if (so.period <= 0 || !DateTimeTextConverter.TryParse(spd!.lastUsedTime, out DateTime used))
            return 1;
        return (float)Math.Clamp((ClientData.ServerNow - used).TotalMinutes / so.period, 0, 1);
    }
}
