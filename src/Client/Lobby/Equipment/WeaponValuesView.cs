using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>All values of a weapon, with the sources of each.</summary>
public sealed class WeaponValuesView : WeaponView
{
    private const float RowHeight = 56, RowWidth = 420, ListTop = 19, ListFoot = 83, SlipStep = 82;

    private readonly RecordList<Value, PartsRow> values;
    private readonly SlotSlip skill, together;
    private readonly Widget said;
    private readonly Label about;
    private readonly IconLabel[] legend = [.. PartsRow.Legend()];
    private int taught = -1;

    public WeaponValuesView()
    {
        Children.Add(values = new(new(RowWidth, RowHeight + 2), MakeRow, static (row, value) => row.Show(value))
        {
            Name = "values", Width = RowWidth + 18, Ground = Palette.Cream, Position = new Vector2(RowWidth / 2 + 9 - Half, 0),
            Parts = { SectionPage.Frame.Fill(ListTop, ListFoot) },
        });
        Children.Add(SectionPage.Frame.Spread(FootHeight,
        [
            Head("Weapon_teaches", 62), skill = new SlotSlip(322, 74)
            {
                Name = "skill", Position = new Vector2(223, 130),
                Parts = { new Explains(() => taught < 0 ? null : GoodsDetails.InFull(Goods.Skill(taught))) },
            },
            together = new SlotSlip(322, 74) { Name = "together", Position = new Vector2(223, 130 - SlipStep) },
            new Widget
            {
                Name = "hearsay", Position = new Vector2(62, -18),
                Children =
                {
                    (said = new Widget
                    {
                        Children =
                        {
                            Head("Weapon_about", 0, 0),
                            (about = new Label
                            {
                                Name = "about", Style = Lettering.Body, Width = 322, Wraps = true, Fit = TextFit.Grow,
                                Pivot = Pivot.TopLeft, Position = new Vector2(0, -18),
                            }),
                        },
                    }),
                },
            },
        ]));
        Children.Add(SectionPage.AtFoot([new Rule { Width = 720, Position = new Vector2(0, -152) }, .. legend]));
    }

    private static PartsRow MakeRow() => new() { Width = RowWidth, Height = RowHeight };

    public void Show(Thing thing, int together)
    {
        WeaponObject weapon = thing.Weapon!;
        Dictionary<int, int> basic = WeaponAttributes.GetBasic(weapon, thing.Design),
            reforms = WeaponAttributes.GetForge(weapon, thing.Design);
        Dictionary<int, int> enchantments = WeaponAttributes.GetEnchant(weapon),
            jewels = WeaponAttributes.GetEmbed(weapon, ClientData.GetJewelryData);
        values.Records =
        [
            .. WeaponAttributes.GetTotal(weapon, thing.Design, ClientData.GetJewelryData).Keys.Select((property, place) => new Value(
                property, place % 2 == 0,
                [
                    basic.GetValueOrDefault(property), reforms.GetValueOrDefault(property), enchantments.GetValueOrDefault(property),
                    jewels.GetValueOrDefault(property),
                ])),
        ];
        int known = taught = weapon.skill;
        skill.Show(
            known >= 0 ? SlotState.Filled : SlotState.Empty,
            known >= 0 ? SkillDetails.NameOf(known) : Caption.Get("Weapon_noSkill"),
            known >= 0 ? new Thing(Goods.Skill(known)).Details.Info.Split('\n')[^1] : "",
            known >= 0 ? new Thing(Goods.Skill(known)) : null);
        this.together.SetShown(together > 1);
        said.Position = new Vector2(0, together > 1 ? 0 : SlipStep);
        this.together.Show(
            SlotState.Filled, Caption.Get("Weapon_together", Written(together)), Caption.Get("Weapon_togetherInfo"),
            sign: "AccountMultiplePlus");
        about.Text = Caption.Get($"weapon_info_{thing.Id}");
        if (ClientData.Tables.constDesignTable is not { } constants)
            return;
        ShowWork(
            1, weapon.reform?.Count ?? 0,
            Enumerable.Range(0, WeaponWork.MostReforms).Count(i => weapon.lv >= WeaponWork.LevelForReform(constants, i)));
        ShowWork(
            2, weapon.enchant?.Count(static one => one.type != 0) ?? 0,
            Enumerable.Range(0, WeaponWork.MostEnchantments).Count(i => weapon.lv >= WeaponWork.LevelForEnchantment(constants, i)));
        ShowWork(3, weapon.jewelry?.Count(static jewel => jewel > 0) ?? 0, thing.Design?.jewelryColors?.Length ?? 0);
    }

    /// <summary>Tells in the legend how much work on the weapon is done, and how much its level allows.</summary>
    private void ShowWork(int part, int done, int possible) =>
        (legend[part].Caption, legend[part].Text) = (null, PartsRow.NameOf(part) + (possible > 0 ? $"  {done} / {possible}" : ""));

    /// <param name="Parts">What each source gives, in the order of the legend.</param>
    private sealed record Value(int Property, bool IsStriped, int[] Parts);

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
        private int[] parts = [];

        public static string NameOf(int part) => Session.Caption.Get(Signs[part].Caption);

        /// <summary>The legend of the signs.</summary>
        public static IEnumerable<IconLabel> Legend() => Signs.Select(static (sign, i) => new IconLabel
        {
            Icon = sign.Icon, Caption = sign.Caption, Style = Lettering.Label.In(sign.Color), Pivot = Pivot.Left,
            // The first one has the longest name.
            Position = new Vector2(14 - Half + i * 190 + (i == 1 ? 24 : 0), -184),
        });

        public void Show(Value value)
        {
            (property, parts, IsStriped) = (value.Property, value.Parts, value.IsStriped);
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
            pen.Text(Written(parts.Sum()), Box.SkipRight(14), Lettering.Number.At(26), 1);
            float x = Box.Left + 52;
            for (int i = 0; i < parts.Length; i++)
            {
                if (parts[i] == 0)
                    continue;
                pen.Icon(Signs[i].Icon, new Vector2(x + 8, lines.Bottom + 15), 16, Signs[i].Color);
                pen.Text(
                    (i > 0 && parts[i] > 0 ? "+" : "") + Written(parts[i]), new Box(x + 20, lines.Bottom + 4, 44, 22),
                    Lettering.Label.In(Signs[i].Color));
                x += 66;
            }
        }
    }
}
