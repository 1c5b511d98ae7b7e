using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Describes a thing of the backpack, with its actions at the foot, or why they are not possible.</summary>
public sealed partial class BackpackContent : PaperPanel
{
    private const int Values = 6, JewelValues = 3;
    private const float RowHeight = 30, LeastRow = 20, TextTop = 74, Gap = 8;
    private const float Left = -ListAndSheet.TextWidth / 2, HeadLeft = Left + 128;

    private readonly ThingCard card;
    private readonly Label title, kind, about, note, priceHead;
    private readonly Stars stars;
    private readonly ValueRow[] values = new ValueRow[Values];
    private readonly ChangeRow[] changes = new ChangeRow[JewelValues];
    private readonly SlotSlip skill;
    private readonly AmountPicker count;
    private readonly CostRow price;
    private readonly EnamelButton main, other;
    private readonly Widget head, foot;
    private readonly Label nothing;

    private Thing shown = new(Goods.Item(0));
    private IReadOnlyList<Thing> neighbours = [];

    /// <summary>The heights for which the lines were stacked.</summary>
    private (float Sheet, float About, float Note) stackedFor;

    public BackpackContent()
    {
        (Name, Width, Position) = ("about", ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        // Whether an item that brings march points is of use depends on them.
        Parts.Add(new Follows(Topic.Legions, () =>
        {
            if (head.IsShown())
                Show(shown, neighbours);
        }));
        Parts.Add(SectionPage.Frame.Fill());
        for (int i = 0; i < Values; i++)
            values[i] = new ValueRow { Width = ListAndSheet.TextWidth, Height = RowHeight, IsStriped = i % 2 == 0 };
        for (int i = 0; i < changes.Length; i++)
            changes[i] = new ChangeRow { Width = ListAndSheet.TextWidth, Height = RowHeight, IsStriped = i % 2 == 0 };
        Children.Add(head = SectionPage.AtTop(
        [
            card = new ThingCard { Name = "picture", Width = 112, Height = 112, Touchable = false, Position = new Vector2(Left + 56, 152) },
            title = new Label
            {
                Name = "name", Style = Lettering.Heading, Width = 288, Height = 56, Wraps = true, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(HeadLeft, 178),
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
                Name = "text", Style = Lettering.Body, Width = ListAndSheet.TextWidth, Wraps = true, Fit = TextFit.Grow,
                Pivot = Pivot.TopLeft, Position = new Vector2(Left, TextTop),
            },
            .. values, .. changes,
            skill = new SlotSlip(ListAndSheet.TextWidth, 54)
            {
                Name = "skill",
                Parts = { new Explains(() => shown.Weapon?.skill is >= 0 and int known ? GoodsDetails.InFull(Goods.Skill(known)) : null) },
            },
            note = new Label
            {
                Name = "note", Style = Lettering.Strong.In(Palette.Umber), Width = ListAndSheet.TextWidth, Wraps = true, Fit = TextFit.Grow,
                Align = new Vector2(0, 0.5f),
            },
        ]));
        Children.Add(nothing = new Label
        {
            Name = "nothing", Style = Lettering.Body.In(Palette.Umber), Width = 300, Wraps = true,
            Align = new Vector2(0.5f, 0.5f),
        });
        Children.Add(foot = SectionPage.AtFoot(
            count = new AmountPicker
            {
                Name = "count", MostCaption = "Amount_most", Least = 1, Width = ListAndSheet.TextWidth, Position = new Vector2(0, -112),
            },
            priceHead = new Label { Name = "price head", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Left, -82) },
            price = new CostRow { Name = "price", Position = new Vector2(Left, -116) },
            other = new TealButton { Name = "other", Width = 180, Height = 56, Position = new Vector2(-118, SectionPage.Frame.FootLine) },
            main = new GoldButton { Name = "main", Height = 56 }));
    }

    /// <summary>Clears the sheet, for empty lists.</summary>
    /// <param name="caption">Why there is nothing.</param>
    public void ShowNothing(string caption)
    {
        nothing.Caption = caption;
        head.Hide();
        foot.Hide();
        nothing.Show();
    }

    /// <param name="neighbours">The other things of the list, for pages that lead from one to the next.</param>
    public void Show(Thing thing, IReadOnlyList<Thing> neighbours)
    {
        // Keeps the chosen number when the same thing is only refreshed.
        int counted = thing.IsSame(shown) ? count.Value : 1;
        (shown, this.neighbours) = (thing, neighbours);
        head.Show();
        foot.Show();
        nothing.Hide();
        card.Show(thing);
        (title.Text, about.Text, note.Text) = (thing.Title, thing.Details.Info, "");
        stars.Rate(thing.Stars);
        kind.Text = thing.Weapon is { } weapon ? Caption.Get("Weapon_kind", Caption.Get(thing.Design?.type_name), Written(weapon.lv))
            : thing.Details.Own;
        foreach (Widget part in (Widget[])[.. values, .. changes, skill, count, priceHead, price, other, main])
            part.Hide();
        if (thing.Weapon is not null)
            ShowWeapon(thing, thing.Weapon);
        else if (thing.Jewel is { } jewel)
            ShowJewel(thing, jewel);
        else if (thing.Kind == GoodsKind.Skill)
            ShowSkill(thing);
        else if (ClientData.GetItemData(thing.Id) is { } item)
            ShowItem(thing, item, counted);
        note.SetShown(note.Text != "");
        // A single key takes the whole width.
        (main.Width, main.Position) = other.IsShown() ? (226, new Vector2(95, SectionPage.Frame.FootLine))
            : (ListAndSheet.TextWidth, new Vector2(0, SectionPage.Frame.FootLine));
        StackLines();
    }

    /// <summary>Letters change their size with the window.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (head.IsShown() && stackedFor != (Height, about.Height, note.Height))
            StackLines();
    }

    /// <summary>Stacks the lines of text below one another. Between large letters and the keys, the rows move closer together.</summary>
    private void StackLines()
    {
        stackedFor = (Height, about.Height, note.Height);
        float y = TextTop - about.Height - Gap;
        Widget[] rows = [.. ((Widget[])[.. values, .. changes]).Where(static row => row.IsShown())];
        float rest = (skill.IsShown() ? skill.Height + Gap : 0) + (note.IsShown() ? note.Height : 0);
        float foot = main.IsShown() ? main.Position.Y + main.Height / 2 + Gap - (Height - SectionPage.Frame.Height) : float.MinValue;
        foreach (Widget row in rows)
            row.Height = Math.Clamp((y - foot - rest) / rows.Length, LeastRow, RowHeight);
        foreach (Widget line in (Widget[])[.. rows, skill, note])
        {
            if (!line.IsShown())
                continue;
            y -= line == skill ? Gap / 2 : 0;
            line.Position = new Vector2(0, y - line.Height / 2);
            y -= line.Height;
        }
    }

    private void ShowJewel(Thing thing, JewelryDataObject jewel)
    {
        JewelryDataObject? next = thing.SetIn is null ? ClientData.GetJewelryData(jewel.nextLvItemID) : null;
        (int Property, int Value)[] bonuses = [.. jewel.Bonuses];
        for (int i = 0; i < bonuses.Length; i++)
        {
            (int property, int value) = bonuses[i];
            (changes[i].Icon, changes[i].Text, changes[i].Now) = (Abilities.SignOf(property), Caption.GetUnitProp(property), value);
            changes[i].Then = next is null ? null : next.Bonuses.FirstOrDefault(more => more.Property == property).Value;
            changes[i].Show();
        }
        if (thing.SetIn is { } weapon)
        {
            string name = Goods.Weapon(weapon.id).Name;
            kind.Text = ClientData.instance.GetUnit(thing.Bearer) is { } bearer ? Caption.Get("JewelEquipUnit", name, bearer.GetLocalName())
                : Caption.Get("Jewel_in", name);
            Offer(main, "Backpack_toWeapon", "Anvil", GoJewelryEmbedPage);
            return;
        }
        Offer(
            other, "Backpack_set", "DiamondStone", () => ChooseWeapon(jewel),
            Armory.Weapons.Any(one => one.FreeSocketFor(jewel) >= 0) ? "" : Caption.Get("Backpack_noSocket"));
        if (next is null)
        {
            note.Text = note.Text == "" ? Caption.Get("Backpack_clearest") : note.Text;
            return;
        }
        Goods[] costs = [.. next.PriceFrom(jewel).Select(static cost => cost.Goods)];
        Offer(main, "Backpack_melt", "Fire", () => UpgradeItem(next, costs));
        priceHead.Text = Caption.Get("Backpack_meltInto", Goods.Item(next.itemID).Name);
        priceHead.Show();
        price.Show();
        price.Set(costs);
        main.Enabled = price.IsHeld;
    }

    private void ShowSkill(Thing thing)
    {
        if (Skill.GetSkill(thing.Id) is not { } row)
            return;
        // The card tells how many there are, so the line beside it is free.
        (kind.Text, about.Text) = (Caption.GetSkillType(row.skillType), Caption.Get($"Skill_Info_{thing.Id}"));
        (string Icon, string Name, string Value)[] strength =
            row.HasStrength ? [("Sword", "Skill_power", $"{row.GetPowerByLv(thing.Level)}%")] : [];
        (string Icon, string Name, string Value)[] lines =
        [
            ("StarFourPoints", "Skill_level", $"{thing.Level} / {row.MaxLevel}"), .. strength,
            ("ArrowExpandHorizontal", "Skill_range", Written(row.Range)), ("TimerSand", "Skill_rest", Written(row.TurnsOfRest)),
        ];
        for (int i = 0; i < lines.Length; i++)
        {
            (values[i].Icon, values[i].Text, values[i].Value, values[i].More) =
                (lines[i].Icon, Caption.Get(lines[i].Name), lines[i].Value, "");
            values[i].Show();
        }
        Offer(other, "Backpack_improve", "ChevronTripleUp", UpgradeSkill, thing.IsGrown ? Caption.Get("Backpack_mastered") : "");
        Offer(
            main, "Backpack_teach", "School", EquipSkill,
            thing.Amount == 0 ? Caption.Get("Backpack_noneLeft")
                : Purposes.Learner(thing.Id).HasAnybody ? ""
                : Purposes.Bearers(thing.Goods).HasAnybody ? Caption.Get("Backpack_allKnow")
                : Caption.Get("Backpack_noPupil"));
    }

    private void ShowWeapon(Thing thing, WeaponObject weapon)
    {
        WeaponDesignData? design = thing.Design;
        Dictionary<int, int> total = WeaponAttributes.GetTotal(weapon, design, ClientData.GetJewelryData),
            basic = WeaponAttributes.GetBasic(weapon, design);
        ShowValues([.. total.Select(entry => (entry.Key, entry.Value, entry.Value - basic.GetValueOrDefault(entry.Key)))]);
        int known = weapon.skill;
        skill.SetShown(known >= 0);
        if (known >= 0)
            skill.Show(
                SlotState.Filled, SkillDetails.NameOf(known), Caption.Get("Weapon_lends"),
                new Thing(Goods.Skill(known)));
        if (thing.Bearer < 0)
            Offer(
                other, "Weapon_hand", "HandExtended", () => EquipWeaponPage.Open(thing),
                EquipWeaponPage.BearersOf(thing).Any() ? "" : Caption.Get("Backpack_noBearer"));
        // The reason replaces the weapon's description: there is no room for both.
        (about.Text, note.Text) = (note.Text == "" ? Caption.Get($"weapon_info_{weapon.id}") : note.Text, "");
        Offer(main, "Weapon_work", "Anvil", () => WeaponDetailPage.Open(thing, this.neighbours));
    }

    private void ShowValues(params ReadOnlySpan<(int Property, int Value, int More)> lines)
    {
        for (int i = 0; i < Math.Min(Values, lines.Length); i++)
        {
            (values[i].Icon, values[i].Text) = (Abilities.SignOf(lines[i].Property), Caption.GetUnitProp(lines[i].Property));
            (values[i].Value, values[i].More) = (Written(lines[i].Value), lines[i].More > 0 ? "+" + Written(lines[i].More) : "");
            values[i].Show();
        }
    }

    /// <param name="whyNot">The reason why it is not possible; "" when it is.</param>
    private void Offer(EnamelButton button, string caption, string icon, Action press, string whyNot = "")
    {
        (button.Caption, button.Icon, button.Clicked, button.Enabled) = (caption, icon, press, whyNot == "");
        button.Show();
        if (whyNot != "")
            note.Text = whyNot;
    }
}
