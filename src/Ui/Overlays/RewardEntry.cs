using Vellmarch.Shared.Rules;

namespace Vellmarch.Ui.Overlays;

/// <summary>What the player had and knew before a reward. It has to be read before the request.</summary>
/// <param name="Limits">The limit breaks of the player's units.</param>
/// <param name="Met">All units in the library.</param>
public sealed record Belongings(IReadOnlyDictionary<int, int> Limits, IReadOnlySet<int> Met)
{
    /// <summary>The ids of all weapons in the armoury.</summary>
    public IReadOnlySet<string?> Weapons { get; init; } = new HashSet<string?>();

    public static Belongings Now()
    {
        UserDataObject? account = ClientData.instance.userData;
        return new(
            (account?.units ?? []).ToDictionary(static unit => unit.id, static unit => unit.limit),
            (account?.unitsLibrary ?? []).Select(static entry => entry.id).ToHashSet())
        {
            Weapons = (account?.weapons ?? []).Select(static weapon => weapon.uuid).ToHashSet(),
        };
    }
}

/// <summary>A reward, and what it means for the player.</summary>
/// <param name="Limit">For units: the number of limit breaks after this reward.</param>
/// <param name="IsNew">Whether it is a unit that the library did not contain before. Further copies that come with it are new, too.</param>
/// <param name="IsFull">Whether it waits among the gifts, because there is no room for it or no limit left to break.</param>
/// <param name="Kept">The limit breaks that an awakened unit has kept; they are no news.</param>
/// <param name="Greeting">The caption with which a new unit is welcomed.</param>
public sealed record RewardEntry(
    Goods Goods, int Limit = 0, bool IsNew = false, bool IsFull = false, int Kept = 0, string Greeting = "Reveal_welcome")
{
    /// <summary>Whether the player meets the unit for the first time. Further copies that come with it break its limits.</summary>
    public bool IsFirst => IsNew && Limit < Goods.Amount;

    /// <summary>The player's new weapon; null for other goods, and for a weapon that waits among the gifts.</summary>
    public WeaponObject? Weapon { get; init; }

    /// <summary>What it means for a unit that was here before; "" for nothing.</summary>
    public string AboutLimit => IsFull ? Caption.Get("gacha_inGift") : Limit > 0 ? Caption.Get("Bell_limit", $"{Limit}") : "";

    /// <summary>Names the skill that the weapon lends its bearer; "" for none.</summary>
    public string Lends => Weapon?.skill is >= 0 and int skill ? Caption.Get("Arms_lends", Goods.Skill(skill).Name) : "";

    /// <summary>The line under its name, where there is room for one.</summary>
    public string Note => AboutLimit != "" ? AboutLimit : Lends;

    /// <summary>
    /// Describes what is worth a page of its own. Each further copy of a unit breaks another limit, also after the unit's promotion.
    /// The account has to contain the rewards already.
    /// </summary>
    public static List<RewardEntry> Of(IEnumerable<Goods> goods, Belongings before)
    {
        Dictionary<int, int> limits = [];
        List<WeaponObject> weapons =
            [.. (ClientData.instance.userData?.weapons ?? []).Where(weapon => !before.Weapons.Contains(weapon.uuid))];
        return [.. goods.Where(IsShown).Select(Make)];

        RewardEntry Make(Goods one)
        {
            if (one.Kind != GoodsKind.Unit)
                return new RewardEntry(one) { Weapon = one.Kind == GoodsKind.Weapon ? TakeWeapon(one.Id) : null };
            one = one with { Id = ClientData.instance.userData?.NowKnownAs(one.Id, ClientData.Tables.World) ?? one.Id };
            bool isNew = !before.Met.Contains(one.Id);
            int limit = limits.TryGetValue(one.Id, out int former) ? former + one.Amount
                : before.Limits.TryGetValue(one.Id, out int had) ? had + one.Amount
                : one.Amount - 1;
            limits[one.Id] = limit;
            // Whoever has found no bed is in a parcel, and not in the account.
            bool isFull = limit > UnitObject.MostLimitBreaks || ClientData.instance.GetUnit(one.Id) is null;
            return new RewardEntry(one, Math.Min(limit, UnitObject.MostLimitBreaks), isNew, isFull);
        }

        // Two of the same design are two weapons.
        WeaponObject? TakeWeapon(int design)
        {
            WeaponObject? weapon = weapons.Find(weapon => weapon.id == design);
            weapons.Remove(weapon!);
            return weapon;
        }
    }

    /// <summary>The same for gifts. Kinds that only a newer game knows are left out.</summary>
    public static List<RewardEntry> Of(IEnumerable<GiftContent> gifts, Belongings before) =>
        Of(gifts.Where(static gift => Goods.KindOf(gift.type) is not null).Select(static gift => gift.Goods), before);

    /// <summary>The rewards of a bell or a quick clear.</summary>
    public static List<RewardEntry> Of(IEnumerable<LotteryResponseData> drawn, Belongings before)
    {
        LotteryResponseData[] shown = [.. drawn.Where(static one => IsShown(Read(one)))];
        return
        [
            .. Of(shown.Select(Read), before).Zip(shown, static (entry, one) => entry with { IsFull = entry.IsFull || !HasPlace(one) }),
        ];
    }

    private static Goods Read(LotteryResponseData one) => new((GoodsKind)one.type, one.id, one.amount);

    private static bool IsShown(Goods goods) => goods.Kind is GoodsKind.Item or GoodsKind.Skill or GoodsKind.Unit or GoodsKind.Weapon
        or GoodsKind.Gold or GoodsKind.Gem or GoodsKind.Karma;

    /// <summary>Whether the player already has it. Weapons that wait among the gifts have no number of their own yet.</summary>
    private static bool HasPlace(LotteryResponseData one) => one.type != ObjectType.Weapon || !string.IsNullOrEmpty(one.otherResult);
}
