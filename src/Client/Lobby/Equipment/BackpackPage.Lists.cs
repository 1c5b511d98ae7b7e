using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The content and the order of each list.</summary>
public sealed partial class BackpackPage
{
    private readonly ThingOrder itemOrder = new(
        "backpackpageitem",
        new SortComponent(
            "item", 0, SortComponent.Descending, [0, .. SortUtility.GetBasicSortList("item"), (int)SortUtility.TypeItem.Amount]));
    private readonly ThingOrder jewelOrder = new(
        "backpackjewelrypage", new SortComponent("jewelry", 0, SortComponent.Ascending, SortUtility.GetBasicSortList("jewelry")));

    /// <param name="kind">An element, a way of holding weapons or a colour.</param>
    private List<Thing> Entries(int kind)
    {
        rules?.Hand = bagMode == BagMode.WEAPON ? Math.Max(0, kind) : 0;
        bool isAll = kind == Kinds.All;
        return bagMode switch
        {
            BagMode.SKILL => rules!.Apply(OwnSkills(kind)),
            BagMode.WEAPON => rules!.Apply(Armory.Weapons.Where(thing => thing.Bearer >= 0 == showsUsed
                && (isAll || (int?)thing.Design?.label == kind))),
            BagMode.JEWELRY => jewelOrder.Apply(
                0, (showsUsed ? SetJewels() : Stacks())
                    .Where(thing => thing.Jewel is { } jewel && (isAll || jewel.color == kind)), things.Head),
            _ => itemOrder.Apply(0, Stacks().Where(static thing => thing.Jewel is null && IsSeen(thing.Id)), things.Head),
        };
    }

    private IEnumerable<Thing> OwnSkills(int element) =>
        (Account?.skillObjs ?? []).Where(skill => !FilterID(asked, skill.id)
                && (element == Kinds.All || (int?)Skill.GetSkill(skill.id)?.Element == element))
            .Select(static skill => new Thing(Goods.Skill(skill.id, ClientData.instance.GetSkillNum(skill.id))));

    private IEnumerable<Thing> Stacks() =>
        (Account?.items ?? []).Where(item => item.num > 0 && !FilterID(asked, item.id))
            .Select(static item => new Thing(Goods.Item(item.id, item.num)));

    internal static bool IsSeen(int item) =>
        ClientData.GetItemData(item) is { invisible: false } && item != ClientData.GetConstValue(ConstDesignTable.ConstID.CorpsCostItemID);

    /// <summary>Jewels in their sockets, one entry for each.</summary>
    private static IEnumerable<Thing> SetJewels() => Armory.Weapons.SelectMany(static holder =>
        (holder.Weapon?.jewelry ?? []).Select((jewel, socket) => new Thing(Goods.Item(jewel), Bearer: holder.Bearer)
            {
                SetIn = holder.Weapon, Socket = socket,
            }));

    /// <summary>Finds things by their own names, and by the names of the units that they are made for.</summary>
    private IReadOnlyList<Thing> Find(IReadOnlyList<Thing> all, string part) => bagMode switch
    {
        BagMode.SKILL => SearchUtility.SearchBackpackSkill(all, static thing => thing.Id, part),
        BagMode.WEAPON => SearchUtility.SearchBackpackWeapons(all, static thing => thing.Id, part),
        BagMode.JEWELRY => SearchUtility.SearchJBackpackJewelry(all, static thing => thing.Id, part),
        _ => SearchUtility.SearchBackpackItems(all, static thing => thing.Id, part),
    };
}
