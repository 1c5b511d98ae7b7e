using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of the yard's lists of goods.</summary>
/// <param name="Offer">The offer for goods on sale; null for goods that the player has.</param>
/// <param name="IsForInk">Whether it is a skill that the player may improve, and shows its level.</param>
public sealed record ItemEntry(Thing Thing, Offer? Offer = null, bool IsForInk = false)
{
    public static ItemEntry Of(Offer offer) => new(new Thing(offer.Goods with { Amount = 1 }), offer);
}

/// <summary>The row of an entry: its name and effect, and its number or price.</summary>
public sealed class ItemInfo : Slip
{
    public const float RowWidth = 476, RowHeight = 112;

    private const float Icon = 70, Border = 12, Text = Border + Icon + 12 - RowWidth / 2, End = RowWidth / 2 - Border - 4;

    private readonly GoodsFrame picture = new()
    {
        Name = "picture", Width = Icon, Height = Icon, Touchable = false, Position = new Vector2(Border + Icon / 2 - RowWidth / 2, 1),
    };
    private readonly Label itemName = new()
    {
        Name = "name", Style = Lettering.Subheading.At(18).In(Palette.Ink), Width = 250, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
        Position = new Vector2(Text, 36),
    };
    private readonly Label info = new()
    {
        Name = "about", Style = Lettering.Small, Width = End - Text, Height = 56, Wraps = true, MaxLines = 2, Align = new Vector2(0, 1),
        Pivot = Pivot.TopLeft, Position = new Vector2(Text, 4),
    };
    private readonly Label itemAmount = new()
    {
        Name = "amount", Style = Lettering.Number.At(17), Pivot = Pivot.Right, Position = new Vector2(End, 36),
    };
    private readonly PriceTag price = new()
    {
        Name = "price", Height = 24, Pivot = Pivot.Right, Style = Lettering.Number.At(17), Position = new Vector2(End, 36),
    };
    private readonly Stars star = new() { Name = "stars", StarSize = 16, Pivot = Pivot.Left, Position = new Vector2(Text, 15) };
    private readonly Label kind = new()
    {
        Name = "kind", Style = Lettering.Small.In(Palette.Rust), Pivot = Pivot.Right, Position = new Vector2(End, 15),
    };
    private Thing? shown;

    public ItemInfo()
    {
        (Width, Height) = (RowWidth, RowHeight);
        Children.Add([picture, itemName, info, itemAmount, price, star, kind]);
        Parts.Add(new Explains(() => shown?.InFull));
    }

    public void Show(ItemEntry entry)
    {
        Thing thing = shown = entry.Thing;
        Name = $"{thing.Goods.Word} {thing.Id}";
        picture.ShowGoods(thing.Goods);
        (itemName.Text, star.Lit, kind.Text) = (thing.Title, thing.Stars, KindOf(thing));
        info.Text = entry.IsForInk ? GrowthOf(thing) : thing.Details.Info.Split('\n')[^1];
        itemAmount.Text = entry.IsForInk ? Caption.Get("Level_short", Written(thing.Level))
            : entry.Offer is null ? "x" + Written(thing.Amount) : "";
        price.SetShown(entry.Offer is not null);
        if (entry.Offer is { } offer)
            price.Show(offer.Coin, offer.UsualPrice);
    }

    /// <summary>The craft and the element of a skill, for which some ink is better than other; "" for anything else.</summary>
    private static string KindOf(Thing thing) => thing.Kind != GoodsKind.Skill || Skill.GetSkill(thing.Id) is not { } skill ? ""
        : string.Join(", ", new[] { Caption.GetSkillType(skill.skillType), Caption.Get($"Element_{(int)skill.Element}") }.Distinct());

    private static string GrowthOf(Thing skill)
    {
        SkillObject known = ClientData.instance.GetSkill(skill.Id);
        return skill.IsGrown ? Caption.Get("error_SkillLevelMax")
            : Caption.Get("Skill_growth", Written(known.GetExp()), Written(known.GetExpGapToNextLv(skill.Level)));
    }
}
