using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Tells all about a thing of the backpack, with what can be done with it at the foot.</summary>
public sealed class GoodsPane : PaperPanel
{
    private const int Values = 4;
    private const float RowHeight = 30, TextTop = 74, Gap = 8;
    private const float Left = -ListAndSheet.TextWidth / 2, HeadLeft = Left + 128;

    private readonly ThingCard card;
    private readonly Label title, kind, about, priceHead;
    private readonly Stars stars;
    private readonly ValueRow[] values = new ValueRow[Values];
    private readonly ChangeRow[] changes = new ChangeRow[Values - 1];
    private readonly SlotSlip skill;
    private readonly Widget amount;

    public GoodsPane()
    {
        (Name, Width, Position) = ("about", ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        Parts.Add(SectionPage.Frame.Fill());
        for (int i = 0; i < Values; i++)
            values[i] = new ValueRow { Width = ListAndSheet.TextWidth, Height = RowHeight, IsStriped = i % 2 == 0 };
        for (int i = 0; i < changes.Length; i++)
            changes[i] = new ChangeRow { Width = ListAndSheet.TextWidth, Height = RowHeight, IsStriped = i % 2 == 0 };
        Children.Add(SectionPage.AtTop(
        [
            card = new ThingCard { Name = "picture", Width = 112, Height = 112, Touchable = false, Position = new Vector2(Left + 56, 152) },
            title = new Label
            {
                Name = "name", Style = Lettering.Heading, Width = 288, Height = 56, Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(HeadLeft, 178),
            },
            kind = new Label
            {
                Name = "kind", Style = Lettering.Label, Width = 288, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(HeadLeft, 138),
            },
            stars = new Stars { Pivot = Pivot.Left, StarSize = 22, Position = new Vector2(HeadLeft - 2, 112) },
            new Rule { Width = 380, Position = new Vector2(0, 84) },
            about = new Label
            {
                Name = "text", Style = Lettering.Body, Width = ListAndSheet.TextWidth, Wraps = true, Fit = TextFit.Grow, Pivot = Pivot.TopLeft, Position = new Vector2(Left, TextTop),
            },
            .. values, .. changes,
            skill = new SlotSlip(ListAndSheet.TextWidth, 54) { Name = "skill" },
        ]));
        Children.Add(SectionPage.AtFoot(
            amount = new Widget
            {
                Name = "amount", Size = Vector2.Zero, Position = new Vector2(0, -112),
                Children =
                {
                    (Count = new AmountPicker { Name = "count", MostCaption = "Amount_most", Least = 1, Width = ListAndSheet.TextWidth }),
                },
            },
            priceHead = new Label { Name = "price head", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Left, -82) },
            Price = new CostRow { Name = "price", Position = new Vector2(Left, -116) },
            Other = new TealButton { Name = "other", Width = 180, Height = 56, Position = new Vector2(-118, SectionPage.Frame.FootLine) },
            Main = new GoldButton { Name = "main", Width = 226, Height = 56, Position = new Vector2(95, SectionPage.Frame.FootLine) }));
    }

    /// <summary>How many are used at once.</summary>
    public AmountPicker Count { get; }

    /// <summary>What the main action costs.</summary>
    public CostRow Price { get; }

    /// <summary>What most players want to do with it.</summary>
    public EnamelButton Main { get; }

    public EnamelButton Other { get; }

    /// <param name="canUse">Whether an item can be used from here.</param>
    public void Show(Thing thing, bool canUse)
    {
        card.Show(thing);
        (title.Text, stars.Lit, about.Text) = (thing.Title, thing.Stars, thing.Details.Info);
        kind.Text = thing.Weapon is { } weapon ? Caption.Get("Weapon_kind", Caption.Get(thing.Design?.type_name), Number(weapon.lv)) : thing.Details.Own;
        foreach (Widget part in (Widget[])[.. values, .. changes, skill, amount, priceHead, Price, Other, Main])
            part.Hide();
        if (thing.Weapon is not null)
            ShowWeapon(thing, thing.Weapon);
        else if (thing.Jewel is { } jewel)
            ShowJewel(thing, jewel);
        else if (thing.Type == Thing.Skill)
            ShowSkill(thing);
        else if (canUse)
            ShowItem(thing);
        StackLines();
    }

    /// <summary>Puts what there is to tell below one another.</summary>
    private void StackLines()
    {
        float y = TextTop - about.Height - Gap;
        foreach (Widget line in ((Widget[])[.. values, .. changes, skill]).Where(static line => line.IsShown()))
        {
            y -= line == skill ? Gap / 2 : 0;
            line.Position = new Vector2(0, y - line.Height / 2);
            y -= line.Height;
        }
    }

    private void ShowItem(Thing thing)
    {
        Offer(Main, "Backpack_use", "HandOkay");
        (Count.Most, Count.Value) = (thing.Amount, 1);
        amount.SetShown(thing.Amount > 1);
    }

    private void ShowJewel(Thing thing, JewelryDataObject jewel)
    {
        JewelryDataObject? next = ClientData.GetJewelryData(jewel.nextLvItemID);
        (int Property, int Value)[] bonuses = [.. BonusesOf(jewel)];
        for (int i = 0; i < bonuses.Length; i++)
        {
            (int property, int value) = bonuses[i];
            (changes[i].Icon, changes[i].Text, changes[i].Now) = (Abilities.SignOf(property), Caption.GetUnitProp(property), value);
            changes[i].Then = next is null ? null : BonusesOf(next).FirstOrDefault(more => more.Property == property).Value;
            changes[i].Show();
        }
        Offer(Other, "Backpack_set", "DiamondStone");
        if (next?.lvUpCost is not { Length: > 0 } costs)
            return;
        Offer(Main, "Backpack_melt", "Fire");
        priceHead.Text = Caption.Get("Backpack_meltInto", ClientData.instance.GetAnyName(Thing.Item, jewel.nextLvItemID));
        priceHead.Show();
        Price.Show();
        Price.Set([.. costs.Select(static cost => new Cost(cost.type ?? "", cost.value, cost.amount))]);
        Main.Enabled = Price.IsHeld;
    }

    private void ShowSkill(Thing thing)
    {
        if (Skill.GetSkill(thing.Id) is not { } row)
            return;
        int level = ClientData.instance.userData?.skillObjs?.Find(skill => skill.id == thing.Id)?.lv ?? 1;
        (string Icon, string Name, string Value)[] lines =
        [
            ("StarFourPoints", "Skill_level", $"{level} / {row.MaxLevel}"), ("Sword", "Skill_power", $"{row.Power / 10} %"),
            ("ArrowExpandHorizontal", "Skill_range", Number(row.Range)), ("TimerSand", "Skill_rest", Number(row.CDTime)),
        ];
        for (int i = 0; i < Values; i++)
        {
            (values[i].Icon, values[i].Text, values[i].Value, values[i].More) = (lines[i].Icon, Caption.Get(lines[i].Name), lines[i].Value, "");
            values[i].Show();
        }
        Offer(Other, "Backpack_improve", "ChevronTripleUp");
        Offer(Main, "Backpack_teach", "School");
    }

    private void ShowWeapon(Thing thing, WeaponObject weapon)
    {
        WeaponDesignData? design = thing.Design;
        Dictionary<int, int> total = WeaponAttributes.GetTotal(weapon, design, ClientData.GetJewelryData), basic = WeaponAttributes.GetBasic(weapon, design);
        about.Text = Caption.Get($"weapon_info_{weapon.id}");
        ShowValues([.. total.Select(entry => (entry.Key, entry.Value, entry.Value - basic.GetValueOrDefault(entry.Key)))]);
        int known = weapon.OwnSkill >= 0 ? weapon.OwnSkill : design?.skill_1 ?? -1;
        skill.SetShown(known >= 0);
        if (known >= 0)
            skill.Show(SlotState.Filled, ClientData.instance.GetAnyName(Thing.Skill, known), Caption.Get("Weapon_lends"), new Thing(Thing.Skill, known));
        if (thing.Bearer < 0)
            Offer(Other, "Weapon_hand", "HandExtended");
        Offer(Main, "Weapon_work", "Anvil");
    }

    private void ShowValues(params ReadOnlySpan<(int Property, int Value, int More)> lines)
    {
        for (int i = 0; i < Math.Min(Values, lines.Length); i++)
        {
            (values[i].Icon, values[i].Text) = (Abilities.SignOf(lines[i].Property), Caption.GetUnitProp(lines[i].Property));
            (values[i].Value, values[i].More) = (Number(lines[i].Value), lines[i].More > 0 ? "+" + Number(lines[i].More) : "");
            values[i].Show();
        }
    }

    private static void Offer(EnamelButton button, string caption, string icon)
    {
        (button.Caption, button.Icon, button.Enabled) = (caption, icon, true);
        button.Show();
    }

    private static IEnumerable<(int Property, int Value)> BonusesOf(JewelryDataObject? jewel) => jewel is null ? [] : new[]
    {
        (jewel.baseType1, jewel.baseValue1), (jewel.baseType2, jewel.baseValue2), (jewel.baseType3, jewel.baseValue3),
    }.Where(static bonus => bonus.Item1 > 0);

    private static string Number(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
}
