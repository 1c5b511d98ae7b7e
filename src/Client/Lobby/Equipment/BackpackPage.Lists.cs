using Vellmarch.Client.Ui.Lists;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>What each list holds, and in which order.</summary>
public sealed partial class BackpackPage
{
    private const string ItemOrder = "backpackpageitem", JewelOrder = "backpackjewelrypage";

    /// <param name="kind">An element, a way of holding weapons or a colour.</param>
    private List<Thing> Entries(int kind)
    {
        rules?.Hand = bagMode == BagMode.WEAPON ? kind : 0;
        return bagMode switch
        {
            BagMode.SKILL => rules!.Apply(OwnSkills(kind)),
            BagMode.WEAPON => rules!.Apply(Armory.Weapons.Where(thing => thing.Bearer >= 0 == showsUsed && (int?)thing.Design?.label == kind)),
            BagMode.JEWELRY => InOrder((showsUsed ? SetJewels() : Stacks()).Where(thing => thing.Jewel?.color == kind)),
            _ => InOrder(Stacks().Where(static thing => thing.Jewel is null && IsSeen(thing.Id))),
        };
    }

    private IEnumerable<Thing> OwnSkills(int element) =>
        (Account?.skillObjs ?? []).Where(skill => !FilterID(asked, skill.id) && (int?)Skill.GetSkill(skill.id)?.Element == element)
            .Select(static skill => new Thing(Thing.Skill, skill.id, ClientData.instance.GetSkillNum(skill.id)));

    private IEnumerable<Thing> Stacks() =>
        (Account?.items ?? []).Where(item => item.num > 0 && !FilterID(asked, item.id)).Select(static item => new Thing(Thing.Item, item.id, item.num));

    private static bool IsSeen(int item) =>
        ClientData.GetItemData(item) is { invisible: false } && item != ClientData.GetConstValue(ConstDesignTable.ConstID.CorpsCostItemID);

    /// <summary>Jewels in their sockets, one entry for each.</summary>
    private static IEnumerable<Thing> SetJewels() => Armory.Weapons.SelectMany(static holder =>
        (holder.Weapon?.jewelry ?? []).Select((jewel, socket) => new Thing(Thing.Item, jewel, Bearer: holder.Bearer) { SetIn = holder.Weapon, Socket = socket }));

    // ---- The order of items and jewels, which each have values of their own to go by

    private SortComponent Order
    {
        get => field ??= Json.TryRead(ClientFlag.GetStr(OrderFile), out SortComponent? kept) && kept.type == UsualOrder.type ? kept : UsualOrder;
        set
        {
            field = value;
            ClientFlag.SetStr(OrderFile, Json.Write(value));
        }
    }

    private string OrderFile => bagMode == BagMode.ITEM ? ItemOrder : JewelOrder;

    private SortComponent UsualOrder => bagMode == BagMode.ITEM
        ? new("item", 0, SortComponent.Ascending, [0, .. SortUtility.GetBasicSortList("item"), (int)SortUtility.TypeItem.Amount])
        : new("jewelry", 0, SortComponent.Ascending, SortUtility.GetBasicSortList("jewelry"));

    private void ChooseOrder() => BaseLobbyMode.OpenSortPanel(Order, chosen =>
    {
        Order = chosen;
        List();
    });

    private List<Thing> InOrder(IEnumerable<Thing> all)
    {
        SortComponent order = Order;
        things.Head.ShowOrder(order.GetSortName(), order.order == SortComponent.Ascending);
        return [.. all.Select((thing, place) => (Thing: thing, Rank: RankOf(order, thing, place))).OrderBy(static entry => entry.Rank).ThenBy(static entry => entry.Thing.Id).Select(static entry => entry.Thing)];
    }

    private static int RankOf(SortComponent order, Thing thing, int place)
    {
        // Only the list knows what came when.
        if (order is { type: "item", sortIndex: (int)SortUtility.TypeItem.Gain })
            return place * order.order;
        CommonlyObject values = new(order.type, thing.Id, thing.Amount);
        values.UpdateDataCache(SortUtility.GetDataByComponent(order, values), -1);
        return SortUtility.GetSortSerialNumber(order, values);
    }

    // ---- Search

    private IReadOnlyList<Thing> Find(IReadOnlyList<Thing> all, string part) => bagMode switch
    {
        BagMode.SKILL => SearchUtility.SearchBackpackSkill(all, static thing => thing.Id, part),
        BagMode.WEAPON => SearchUtility.SearchBackpackWeapons(all, static thing => thing.Id, part),
        BagMode.JEWELRY => SearchUtility.SearchJBackpackJewelry(all, static thing => thing.Id, part),
        _ => SearchUtility.SearchBackpackItems(all, static thing => thing.Id, part),
    };
}
