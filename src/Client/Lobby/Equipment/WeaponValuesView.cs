using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>All values of a weapon, with the sources of each.</summary>
public sealed class WeaponValuesView : WeaponView
{
    private const int Most = 6;
    private const float RowHeight = 56;

    private readonly PartsRow[] rows = new PartsRow[Most];
    private readonly SlotSlip skill, together;
    private readonly Label about;

    public WeaponValuesView()
    {
        for (int i = 0; i < Most; i++)
            rows[i] = new PartsRow
            {
                Width = 420, Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(210 - Half, 178 - i * (RowHeight + 2)),
            };
        Children.Add(SectionPage.Frame.Spread(FootHeight,
        [
            .. rows,
            Head("Weapon_teaches", 62), skill = new SlotSlip(322, 74) { Name = "skill", Position = new Vector2(223, 130) },
            together = new SlotSlip(322, 74) { Name = "together", Position = new Vector2(223, 48) },
            Head("Weapon_about", 62, -18),
            about = new Label
            {
                Name = "about", Style = Lettering.Body, Width = 322, Wraps = true, Fit = TextFit.Grow, Pivot = Pivot.TopLeft,
                Position = new Vector2(62, -36),
            },
        ]));
        Children.Add(SectionPage.AtFoot([new Rule { Width = 720, Position = new Vector2(0, -152) }, .. PartsRow.Legend()]));
    }

    public void Show(Thing thing, int together)
    {
        WeaponObject weapon = thing.Weapon!;
        Dictionary<int, int> basic = WeaponAttributes.GetBasic(weapon, thing.Design),
            reforms = WeaponAttributes.GetForge(weapon, thing.Design);
        Dictionary<int, int> enchantments = WeaponAttributes.GetEnchant(weapon),
            jewels = WeaponAttributes.GetEmbed(weapon, ClientData.GetJewelryData);
        int[] properties = [.. WeaponAttributes.GetTotal(weapon, thing.Design, ClientData.GetJewelryData).Keys.Take(Most)];
        for (int i = 0; i < Most; i++)
        {
            rows[i].SetShown(i < properties.Length);
            if (i < properties.Length)
                rows[i].Show(
                    properties[i], basic.GetValueOrDefault(properties[i]), reforms.GetValueOrDefault(properties[i]),
                    enchantments.GetValueOrDefault(properties[i]), jewels.GetValueOrDefault(properties[i]));
        }
        int known = weapon.skill;
        skill.Show(
            known >= 0 ? SlotState.Filled : SlotState.Empty,
            known >= 0 ? ClientData.instance.GetAnyName(Thing.Skill, known) : Caption.Get("Weapon_noSkill"),
            known >= 0 ? new Thing(Thing.Skill, known).Details.Info.Split('\n')[^1] : "",
            known >= 0 ? new Thing(Thing.Skill, known) : null);
        this.together.Show(
            SlotState.Filled, Caption.Get("Weapon_together", Written(together)), Caption.Get("Weapon_togetherInfo"),
            sign: "AccountMultiplePlus");
        about.Text = Caption.Get($"weapon_info_{thing.Id}");
    }

    /// <summary>A value with its sources: the weapon itself, reforms, enchantments and jewels, each with a sign.</summary>
    private sealed class PartsRow : ValueRow
    {
        private static readonly (string Icon, SkiaSharp.SKColor Color, string Caption)[] Signs =
        [
            ("ShieldSword", Palette.Umber, "Part_weapon"), ("Anvil", Palette.Rust, "Part_reforms"),
            ("Creation", Palette.OfElement(2).Darker(0.4f), "Part_charms"),
            ("DiamondStone", Palette.Pine, "Part_glass"),
        ];

        private int property;
        private int[] values = [];

        /// <summary>The legend of the signs.</summary>
        public static IEnumerable<Widget> Legend() => Signs.Select(static (sign, i) => new IconLabel
        {
            Icon = sign.Icon, Caption = sign.Caption, Style = Lettering.Label.In(sign.Color), Pivot = Pivot.Left,
            Position = new Vector2(14 - Half + i * 190, -184),
        });

        public void Show(int property, params int[] values)
        {
            (this.property, this.values) = (property, values);
            Repaint();
        }

        protected override void Paint(Pen pen)
        {
            if (IsStriped)
                pen.Fill(Box, Palette.Sand.Fade(0.55f));
            // Both lines stay together in the middle, however high the row is.
            Box lines = Box.At(Box.Center, Width, RowHeight);
            pen.Icon(Abilities.SignOf(property), new Vector2(Box.Left + 26, 0), 26, Palette.Bronze);
            pen.Text(Session.Caption.GetUnitProp(property), lines.SkipLeft(52).TakeTop(30), Lettering.Strong);
            pen.Text(Written(values.Sum()), Box.SkipRight(14), Lettering.Number.At(26), 1);
            float x = Box.Left + 52;
            for (int i = 0; i < values.Length; i++)
            {
                if (values[i] == 0)
                    continue;
                pen.Icon(Signs[i].Icon, new Vector2(x + 8, lines.Bottom + 15), 16, Signs[i].Color);
                pen.Text(
                    (i > 0 ? "+" : "") + Written(values[i]), new Box(x + 20, lines.Bottom + 4, 44, 22), Lettering.Label.In(Signs[i].Color));
                x += 66;
            }
        }
    }
}
