namespace Vellmarch.Ui.Overlays;

/// <summary>The units that the player had and knew before a reward. It has to be read before the request.</summary>
/// <param name="Limits">The limit breaks of the player's units.</param>
/// <param name="Met">All units in the library.</param>
public sealed record Belongings(IReadOnlyDictionary<int, int> Limits, IReadOnlySet<int> Met)
{
    public static Belongings Now()
    {
        UserDataObject? account = ClientData.instance.userData;
        return new(
            (account?.units ?? []).ToDictionary(static unit => unit.id, static unit => unit.limit),
            (account?.unitsLibrary ?? []).Select(static entry => entry.id).ToHashSet());
    }
}

/// <summary>A reward, and what it means for the player. Weapons are named by their uuid as well.</summary>
/// <param name="Limit">For units: the number of limit breaks after this reward.</param>
/// <param name="IsNew">Whether it is a unit that the library did not contain yet.</param>
/// <param name="IsFull">Whether it waits among the gifts, because there is no room for it or no limit left to break.</param>
/// <param name="Kept">The limit breaks that an awakened unit has kept; they are no news.</param>
/// <param name="Greeting">The caption with which a new unit is welcomed.</param>
public sealed record RewardEntry(
    CommonlyObject Goods, int Limit = 0, bool IsNew = false, bool IsFull = false, int Kept = 0, string Greeting = "Reveal_welcome")
{
    public static List<RewardEntry> Of(IEnumerable<CommonlyObject> goods, Belongings before)
    {
        Dictionary<int, int> limits = [];
        return [.. goods.Where(static one => one.type is "item" or "skill" or "unit" or "gold" or "gem" or "karma" or "weapon")
            .Select(Make)];

        RewardEntry Make(CommonlyObject one)
        {
            if (one.type != "unit")
                return new RewardEntry(one);
            bool isNew = !before.Met.Contains(one.id) && !limits.ContainsKey(one.id);
            int limit = limits.TryGetValue(one.id, out int former) ? former + 1
                : before.Limits.TryGetValue(one.id, out int had) ? had + 1
                : 0;
            limits[one.id] = limit;
            return new RewardEntry(one, Math.Min(limit, UnitObject.MostLimitBreaks), isNew, limit > UnitObject.MostLimitBreaks);
        }
    }

    /// <param name="weapons">The uuids of the weapons among them, in their order.</param>
    public static List<RewardEntry> Of(IEnumerable<GiftContent> gifts, Belongings before, IEnumerable<string>? weapons = null)
    {
        using IEnumerator<string> uuids = (weapons ?? []).GetEnumerator();
        return Of(gifts.Select(gift => new CommonlyObject(gift.type ?? "", gift.value, gift.amount)
        {
            uuid = gift.type == "weapon" && uuids.MoveNext() ? uuids.Current : null,
        }).ToList(), before);
    }

    /// <summary>The rewards of a bell or a quick clear. The account has to contain them already.</summary>
    public static List<RewardEntry> Of(IEnumerable<LotteryResponseData> drawn, Belongings before) =>
    [
        .. Of(drawn.Select(Read), before).Select(static entry => entry with { IsFull = entry.IsFull || !HasPlace(entry.Goods) }),
    ];

    private static CommonlyObject Read(LotteryResponseData one) =>
        new(MiscUtilities.GetTypeByInt((int)one.type), one.id, one.amount) { uuid = one.otherResult };

    private static bool HasPlace(CommonlyObject goods) => goods.type switch
    {
        "unit" => ClientData.instance.GetUnit(goods.id) is not null,
        "weapon" => !string.IsNullOrEmpty(goods.uuid),
        _ => true,
    };
}
