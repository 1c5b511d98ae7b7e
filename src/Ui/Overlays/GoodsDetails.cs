using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Overlays;

/// <summary>The name of goods, the player's amount of them, and a description.</summary>
/// <param name="Own">The amount that the player has; "" where it means nothing.</param>
public sealed record GoodsDetails(string Name, string Own, string Info)
{
    /// <summary>Numbers that stand before the description, each with its sign.</summary>
    public IReadOnlyList<(string Icon, string Value)> Signs { get; init; } = [];

    private const string And = ", ";

    /// <summary>The chance of an effect whose row names none, per mille.</summary>
    private const int Always = 1000;

    private static readonly Property[] UnitValues = [Property.MaxHP, Property.Attack, Property.MagicPower];

    /// <summary>The details of goods that are named by a word; empty for a word that names none.</summary>
    public static GoodsDetails Of(string type, int id) => Goods.KindOf(type) is { } kind ? Of(new Goods(kind, id)) : new("", "", "");

    public static GoodsDetails Of(Goods goods)
    {
        GoodsDetails about = Describe(goods);
        // What a battle has brought is only counted on the way back to the lobby.
        return UIFrameManager.ins is { IsRunning: false } ? about with { Own = "" } : about;
    }

    private static GoodsDetails Describe(Goods goods)
    {
        int id = goods.Id;
        switch (goods.Kind)
        {
            case GoodsKind.Gold or GoodsKind.Gem or GoodsKind.Karma or GoodsKind.Standing:
                return new(goods.Name, Amount(goods.Held), "");
            case GoodsKind.Item:
                string effects = ClientData.GetJewelryData(id) is { } jewel ? EffectsOf(jewel) : "";
                return new(goods.Name, Amount(goods.Held), effects + About(ShopItemType.Item, id));
            case GoodsKind.Skill:
                string kind = Skill.GetSkill(id) is { } skill ? Caption.GetSkillType(skill.skillType) + "\n" : "";
                return new(goods.Name, Amount(goods.Held), kind + About(ShopItemType.Skill, id));
            case GoodsKind.Unit:
                string stars = ClientData.GetUnitData(id) is { } row ? $"★{row.rare} " : "";
                string own = ClientData.instance.userData?.FindCompanion(id, ClientData.Tables.World) is { } unit
                    ? Caption.Get("DetailInfo_Own_Limit", Written(unit.limit))
                    : Caption.Get("DetailInfo_Own_No");
                return new(Caption.GetUnitName(id), own, stars + Caption.GetUnitTitle(id));
            case GoodsKind.Weapon:
                return OfWeapon(id);
            default:
                return new("", "", "");
        }
    }

    public static GoodsDetails InFull(string type, int id) => Goods.KindOf(type) is { } kind ? InFull(new Goods(kind, id)) : Of(type, id);

    /// <summary>The details for a slip, which has room for everything about a skill or a unit.</summary>
    public static GoodsDetails InFull(Goods goods) => goods.Kind switch
    {
        GoodsKind.Skill when Skill.GetSkill(goods.Id) is { } skill => SkillDetails.Of(skill),
        GoodsKind.Unit when ShownUnit.AtFirst(goods.Id) is { } unit => OfUnit(unit),
        _ => Of(goods),
    };

    /// <summary>A unit as it joins: its class, its values and its skills.</summary>
    private static GoodsDetails OfUnit(ShownUnit unit)
    {
        GoodsDetails about = Of(Goods.Unit(unit.Id));
        string values = string.Join(
            '\n', UnitValues.Select(value => $"{Caption.GetUnitProp((int)value)} {Written(unit.GetProperty(value))}"));
        string skills = string.Join(And, unit.Skills.Select(static skill => Goods.Skill(skill).Name));
        return about with { Info = $"{about.Info}\n{Caption.Get($"class_{unit.Kind._class}")}\n{values}\n{skills}" };
    }

    /// <summary>What a jewel does besides raising values, one line each.</summary>
    private static string EffectsOf(JewelryDataObject jewel)
    {
        IEnumerable<string> lines =
        [
            .. Buffs("Jewel_struck", jewel.buffIDs, jewel.buffProbs), .. Buffs("Jewel_striker", jewel.sBuffIDs, jewel.sBuffProbs),
            .. Buffs("Jewel_mayBegin", jewel.initBuffIDs, jewel.initBuffProbs, always: "Jewel_begins"),
        ];
        if (jewel.skillID >= 0)
            lines = lines.Append(Caption.Get("Jewel_teaches", Goods.Skill(jewel.skillID).Name));
        return string.Concat(lines.Select(static line => line + "\n"));

        static IEnumerable<string> Buffs(string words, int[]? ids, int[]? odds, string? always = null) => (ids ?? []).Select((id, i) =>
        {
            int chance = i < odds?.Length ? odds[i] : Always;
            return Caption.Get(chance < Always ? words : always ?? words, Caption.GetBuffName(id), Written(chance / 10));
        });
    }

    private static GoodsDetails OfWeapon(int id)
    {
        string name = Goods.Weapon(id).Name;
        if (ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(id) is not { } row)
            return new(name, "", "");
        List<string> info = [Caption.Get(row.type_name), ValuesOf(row), SocketsOf(row), About(ShopItemType.Weapon, id)];
        if (row.skill_1 >= 0)
            info.Add(Caption.Get(
                "DetailInfo_WP_SkillInfo", Goods.Skill(row.skill_1).Name, About(ShopItemType.Skill, row.skill_1)));
        info.Add(BearersOf(row));
        return new(name, "", string.Join('\n', info.Where(static line => line != "")));
    }

    /// <summary>What a weapon adds to its bearer's values as long as nobody has worked on it.</summary>
    public static string ValuesOf(WeaponDesignData row) => string.Join(
        And, WeaponAttributes.GetBasic(new WeaponObject { lv = 1 }, row)
            .Select(static value => $"{Caption.GetUnitProp(value.Key)} {Written(value.Value)}"));

    private static string SocketsOf(WeaponDesignData row) => row.jewelryColors is not { Length: > 0 } colours ? ""
        : Caption.Get(
            "DetailInfo_WP_Sockets",
            string.Join(And, colours.Select(static colour => Caption.Get(colour < 0 ? "Jewel_any" : $"Jewel_{colour}"))));

    /// <summary>The units that can carry a weapon, where its design says more than its type.</summary>
    private static string BearersOf(WeaponDesignData row)
    {
        if (row.equipedUnits is { Length: > 0 } units)
            return Caption.Get("DetailInfo_WP_EquipUnit", string.Join(And, units.Select(Caption.GetUnitName)));
        string bearers = string.Join(
            And, (row.equipedCluster ?? []).Select(Caption.GetClusterName).Concat((row.equipedRace ?? []).Select(Caption.GetRace)));
        return bearers == "" ? "" : Caption.Get("DetailInfo_WP_EquipUnit", bearers);
    }

    private static string About(ShopItemType type, int id) => Caption.GetItemCaption(type, id, CaptionType.Info);

    private static string Amount(int amount) => Caption.Get("DetailInfo_Own_Num", Written(amount));
}
