using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The sorting of a page's lists, one for each tab. The player's choice is saved on the device.</summary>
/// <param name="file">The flag that stores the choice.</param>
internal sealed class ThingOrder(string file, params SortComponent[] usual)
{
    private List<SortComponent>? kept;

    private List<SortComponent> Orders => kept ??=
        Json.TryRead(ClientFlag.GetStr(file), out List<SortComponent>? known)
            && known.Select(static order => order.type).SequenceEqual(usual.Select(static order => order.type))
            ? known : [.. usual];

    /// <param name="changed">Called when the player has chosen another order.</param>
    public void Choose(int tab, Action changed)
    {
        SortPanel.Open(Orders[tab], _ =>
        {
            ClientFlag.SetStr(file, Json.Write(Orders));
            changed();
        });
    }

    /// <param name="things">The things in the order in which the player got them.</param>
    /// <param name="head">The head of the list, which shows the order's name.</param>
    public List<Thing> Apply(int tab, IEnumerable<Thing> things, ListHead head)
    {
        SortComponent order = Orders[tab];
        head.ShowOrder(order.GetSortName(), order.order == SortComponent.Ascending);
        return [.. things.Select((thing, place) => (Thing: thing, Rank: RankOf(order, thing, place))).OrderBy(static entry => entry.Rank)
            .ThenBy(static entry => entry.Thing.Id).Select(static entry => entry.Thing)];
    }

    private static int RankOf(SortComponent order, Thing thing, int place)
    {
        // Only the list's own order tells when a thing was obtained. This key is the first of all orders but that of jewels.
        if (order is { sortIndex: 0, type: not "jewelry" })
            return place * order.order;
        CommonlyObject values = new(thing.Goods.Word, thing.Id, thing.Amount) { uuid = thing.Weapon?.uuid };
        values.UpdateDataCache(SortUtility.GetDataByComponent(order, values), -1);
        return SortUtility.GetSortSerialNumber(order, values);
    }
}
