using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>
/// The sorting and the filter of a page's list of weapons or skills. Both are chosen with the buttons above the list. The order is
/// saved by the page's address.
/// </summary>
internal sealed class ListRules
{
    private readonly UIFramePage page;
    private readonly ListHead head;
    private readonly ListOrder order;
    private readonly Action list;
    private readonly int allKinds;
    private List<int> rares = [1, 2, 3, 4, 5], kinds;
    private bool hidesGrown, hidesMissing;
    private (string Key, bool IsAscending) listed;

    /// <param name="list">Refreshes the list.</param>
    public ListRules(UIFramePage page, ListHead head, bool areSkills, Action list)
    {
        (this.page, this.head, this.list) = (page, head, list);
        kinds = areSkills ? [.. Enum.GetValues<Skill.Type>().Cast<int>()] : [.. Enum.GetValues<WeaponType>().Cast<int>()];
        allKinds = kinds.Count;
        order = new ListOrder(page, head.Order, areSkills ? "skills" : "weapons", "Seniority", Take) { Rises = true };
        head.Filter.Clicked = () => ChooseFilter(areSkills);
    }

    /// <summary>Whether filters leave something out.</summary>
    public bool LeavesOut => rares.Count < 5 || kinds.Count < allKinds || hidesGrown || hidesMissing;

    /// <summary>The way of holding weapons whose kinds the filter offers; 0 for all.</summary>
    public int Hand { get; set; }

    /// <summary>The skill for which the player has come, which no filter leaves out; -1 for none.</summary>
    public int Wanted { get; set; } = -1;

    /// <summary>Whether the player has all that could be listed, so that there is nothing missing to hide.</summary>
    public bool HasAll { get; init; }

    /// <summary>Filters and sorts things that come in the order in which the player got them.</summary>
    public List<Thing> Apply(IEnumerable<Thing> things)
    {
        order.Show();
        listed = (order.Key, order.IsAscending);
        head.Filter.Enamel = LeavesOut ? Enamel.Gold : Enamel.Teal;
        int way = listed.IsAscending ? 1 : -1;
        return
        [
            .. things.Select((thing, place) => (Thing: thing, Rank: way * RankOf(thing, place, listed.Key)))
            .Where(entry => IsShown(entry.Thing))
                .OrderBy(static entry => entry.Rank).ThenBy(static entry => entry.Thing.Id).Select(static entry => entry.Thing),
        ];
    }

    /// <summary>
    /// Applies another order, unless the player has just turned the list around. By stars, level or number it begins with the highest.
    /// </summary>
    private void Take()
    {
        if (order.Key != listed.Key && order.IsAscending == listed.IsAscending)
            page.listOrderIsAscending = order.Key is not ("Rare" or "Level" or "NumPossessed");
        list();
    }

    private void ChooseFilter(bool areSkills)
    {
        if (UIFrameManager.GetOrAddPage<UIFilterPage>() is not { } filter)
            return;
        filter.SetUp(
            rares, kinds, hidesGrown, hidesMissing, Take,
            Hand == 0 ? null
                : [.. (ClientData.Tables.weaponDesignTable?.Rows ?? []).Where(design => (int)design.label == Hand)
                    .Select(static design => (int)design.type)],
            HasAll);
        UIFrameManager.GoURL(filter.URL + (areSkills ? "skill" : "weapon"));
    }

    private void Take(List<int> newRares, List<int> newKinds, bool hidesGrown, bool hidesMissing)
    {
        (rares, kinds, this.hidesGrown, this.hidesMissing) = (newRares, newKinds, hidesGrown, hidesMissing);
        list();
    }

    private bool IsShown(Thing thing) => thing.Id == Wanted
        || (rares.Contains(thing.Stars) && kinds.Contains(KindOf(thing)) && !(hidesGrown && thing.IsGrown)
            && !(hidesMissing && thing.Amount == 0));

    private static int RankOf(Thing thing, int place, string key) => key switch
    {
        "ID" => thing.Id,
        "Rare" => thing.Stars,
        "Level" => thing.Level,
        "NumPossessed" => thing.Amount,
        "SkillType" or "WeaponType" => KindOf(thing),
        _ => place,
    };

    private static int KindOf(Thing thing) =>
        thing.Kind == GoodsKind.Skill ? (int?)Skill.GetSkill(thing.Id)?.skillType ?? 0 : (int?)thing.Design?.type ?? 0;
}
