using System.Globalization;

namespace Vellmarch.Shared.Tables;

/// <summary>Everything that can be owned, paid, sold or given. The first seven have the numbers of stored records and tables.</summary>
public enum GoodsKind
{
    Item = ObjectType.Item,
    Skill = ObjectType.Skill,
    Unit = ObjectType.Unit,
    Gold = ObjectType.Gold,
    Gem = ObjectType.Gem,
    Pack = ShopItemType.Pack,
    Weapon = ObjectType.Weapon,
    PaidGem = 11,
    Karma = 12,
    Standing = 13,
}

/// <summary>An amount of some goods. Records and tables keep them as a word or number, an id and an amount.</summary>
/// <param name="Id">0 for currencies, of which there is only one kind.</param>
public readonly record struct Goods(GoodsKind Kind, int Id = 0, int Amount = 1)
{
    private static readonly Dictionary<GoodsKind, string> Words = new()
    {
        [GoodsKind.Item] = "item", [GoodsKind.Skill] = "skill", [GoodsKind.Unit] = "unit", [GoodsKind.Weapon] = "weapon",
        [GoodsKind.Pack] = "pack", [GoodsKind.Gold] = "gold", [GoodsKind.Gem] = "gem", [GoodsKind.PaidGem] = "agem",
        [GoodsKind.Karma] = "karma", [GoodsKind.Standing] = "respectpoint",
    };

    /// <summary>The kinds by their words, in any case, with the names that buildings and captions use.</summary>
    private static readonly Dictionary<string, GoodsKind> Kinds = new(
        Words.Select(static pair => KeyValuePair.Create(pair.Value, pair.Key)), StringComparer.OrdinalIgnoreCase)
    {
        ["KP"] = GoodsKind.Karma, ["pgem"] = GoodsKind.PaidGem,
    };

    /// <summary>The word for the kind in records, tables and requests.</summary>
    public string Word => Words[Kind];

    /// <summary>The key of the caption with the name.</summary>
    public string Caption => Kind switch
    {
        GoodsKind.Item or GoodsKind.Skill or GoodsKind.Weapon => string.Create(CultureInfo.InvariantCulture, $"{Kind}_{Id}"),
        GoodsKind.Unit => string.Create(CultureInfo.InvariantCulture, $"unit_{Id}"),
        GoodsKind.PaidGem => "pgem",
        GoodsKind.Standing => "RespectPoint",
        _ => Kind.ToString(),
    };

    /// <summary>The number for the kind in replies, which have none for currencies other than gold and gems.</summary>
    public ObjectType Type => Kind is GoodsKind.Pack or > (GoodsKind)ObjectType.MAX ? ObjectType.MAX : (ObjectType)Kind;

    /// <exception cref="InvalidDataException">There is no such kind.</exception>
    public static Goods Of(string? word, int id, int amount) =>
        new(KindOf(word) ?? throw new InvalidDataException($"There are no goods of the kind '{word}'."), id, amount);

    /// <summary>The kind with this word; null when there is none.</summary>
    public static GoodsKind? KindOf(string? word) => word is not null && Kinds.TryGetValue(word, out GoodsKind kind) ? kind : null;

    public static Goods Item(int id, int amount = 1) => new(GoodsKind.Item, id, amount);

    public static Goods Skill(int id, int amount = 1) => new(GoodsKind.Skill, id, amount);

    public static Goods Unit(int id, int amount = 1) => new(GoodsKind.Unit, id, amount);

    public static Goods Weapon(int id, int amount = 1) => new(GoodsKind.Weapon, id, amount);

    public static Goods Gold(int amount) => new(GoodsKind.Gold, Amount: amount);

    public static Goods Gem(int amount) => new(GoodsKind.Gem, Amount: amount);

    public static Goods Karma(int amount) => new(GoodsKind.Karma, Amount: amount);

    public static Goods Standing(int amount) => new(GoodsKind.Standing, Amount: amount);
}
