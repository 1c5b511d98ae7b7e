using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The five reforms of a weapon, made one after the other. Each strengthens one chosen value.</summary>
public sealed class ReformView : WeaponView
{
    private const int Slots = 5;
    private const float RowHeight = 54;

    private readonly ReformRow[] rows = new ReformRow[Slots];
    private readonly ChangeRow preview;

    public ReformView()
    {
        Parts.Add(new TutorialTrigger { tutorialKey = "weapon_reform" });
        for (int i = 0; i < Slots; i++)
            rows[i] = new ReformRow(2 * Half, RowHeight) { Name = $"reform {i + 1}", Position = new Vector2(0, 178 - i * (RowHeight + 4)) };
        Children.Add(SectionPage.Frame.Spread(FootHeight + 40, rows));
        Children.Add(SectionPage.AtFoot(
            preview = new ChangeRow { Name = "preview", Width = 414, Position = new Vector2(207 - Half, -124) },
            Price = new CostRow { Name = "price", Position = new Vector2(-Half, -176) },
            Reset = new CoralButton
            {
                Name = "reset", Caption = "Reform_reset", Icon = "Undo", Width = 160, Height = 56, Position = new Vector2(112, -176),
            },
            Reform = new GoldButton
            {
                Name = "reform", Caption = "Reform_do", Icon = "Anvil", Width = 184, Height = 56, Position = new Vector2(Half - 92, -176),
            }));
    }

    /// <summary>The price of the next reform.</summary>
    public CostRow Price { get; }

    /// <summary>Resets all reforms.</summary>
    public EnamelButton Reset { get; }

    public EnamelButton Reform { get; }

    /// <param name="levels">The weapon level that each reform needs.</param>
    /// <param name="chosen">The value chosen for the next reform, 0 to 2; below 0 for none.</param>
    /// <param name="gems">The gems to pay in place of missing goods.</param>
    public void Show(Thing thing, IReadOnlyList<int> levels, int chosen, Action<int> choose, int gems, params Goods[] costs)
    {
        (WeaponObject weapon, WeaponDesignData design) = (thing.Weapon!, thing.Design!);
        List<int> properties = design.GetBaseTypes();
        int done = weapon.reform?.Count ?? 0;
        for (int i = 0; i < Slots; i++)
        {
            SlotState state = i < done ? SlotState.Filled : weapon.lv >= levels[i] ? SlotState.Empty : SlotState.Closed;
            rows[i].Show(
                i, state, design.GetForgeBonus(i) / 10, levels[i], properties, i < done ? weapon.reform![i] : i == done ? chosen : -1,
                i == done ? choose : null);
        }
        bool isOpen = done < Slots && weapon.lv >= levels[done] && costs.Length > 0;
        preview.SetShown(isOpen && chosen >= 0);
        if (chosen >= 0)
        {
            int now = WeaponAttributes.GetTotal(weapon, design, ClientData.GetJewelryData).GetValueOrDefault(properties[chosen]);
            (preview.Icon, preview.Text, preview.Now) =
                (Abilities.SignOf(properties[chosen]), Caption.GetUnitProp(properties[chosen]), now);
            // The bonuses of a value are added up before they are rounded.
            WeaponObject reformed = new() { id = weapon.id, lv = weapon.lv, reform = [.. weapon.reform ?? [], chosen] };
            preview.Then = now + WeaponAttributes.GetForge(reformed, design).GetValueOrDefault(properties[chosen])
                - WeaponAttributes.GetForge(weapon, design).GetValueOrDefault(properties[chosen]);
        }
        Price.SetShown(isOpen);
        Price.Set(costs);
        Offer(Reform, Price, "Reform_do", "Anvil", gems);
        Reform.Enabled &= isOpen && chosen >= 0;
        Reset.SetShown(done > 0);
    }

    /// <summary>A reform with the three values to choose from.</summary>
    private sealed class ReformRow : Sprite
    {
        private const int Choices = 3;
        private const float ChoiceWidth = 146;

        private readonly Label number, bonus, later;
        private readonly Sprite sign;
        private readonly PropertyChip[] chips = new PropertyChip[Choices];

        public ReformRow(float width, float height)
        {
            (SpriteName, Width, Height) = ("panel.slip", width, height);
            float left = -width / 2;
            for (int i = 0; i < Choices; i++)
                chips[i] = new PropertyChip
                {
                    Name = $"value {i + 1}", Width = ChoiceWidth, Height = 42,
                    Position = new Vector2(-left - 14 - ChoiceWidth / 2 - (Choices - 1 - i) * (ChoiceWidth + 8), 0),
                };
            Children.Add(sign = new Sprite { SpriteName = "tile.on", Width = 44, Height = 40, Position = new Vector2(left + 34, 0) });
            Children.Add(number = new Label { Name = "number", Style = Lettering.Button.At(20), Position = new Vector2(left + 34, 0) });
            Children.Add(bonus = new Label
            {
                Name = "bonus", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(left + 70, 0),
            });
            Children.Add(later = new Label
            {
                Name = "later", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(-left - 20, 0),
            });
            Children.Add(chips);
        }

        /// <param name="choose">Called with the chosen value; null while none can be chosen.</param>
        public void Show(int place, SlotState state, int percent, int level, List<int> properties, int chosen, Action<int>? choose)
        {
            (number.Text, bonus.Text) = (Written(place + 1), $"+{Written(percent)}%");
            bonus.Color = state == SlotState.Filled || choose is not null ? Palette.Ink : Palette.Umber;
            sign.SpriteName = state == SlotState.Filled || choose is not null ? "tile.on" : "tile.off";
            number.Color = state == SlotState.Filled || choose is not null ? Palette.Rust : Palette.Mist;
            later.SetShown(state == SlotState.Closed || (state == SlotState.Empty && choose is null));
            later.Text = state == SlotState.Closed ? Caption.Get("Reform_later", Written(level)) : Caption.Get("Reform_next");
            for (int i = 0; i < Choices; i++)
            {
                int choice = i;
                chips[i].SetShown(state == SlotState.Filled ? i == chosen : choose is not null && state == SlotState.Empty);
                (chips[i].Icon, chips[i].Text, chips[i].IsOn) =
                    (Abilities.SignOf(properties[i]), Caption.GetUnitProp(properties[i]), i == chosen);
                (chips[i].IsDone, chips[i].Clicked) = (state == SlotState.Filled, () => choose?.Invoke(choice));
            }
        }
    }

    /// <summary>A value to choose. After the reform only its text remains, with a tick.</summary>
    private sealed class PropertyChip : Choice
    {
        public string Icon { get; set => Change(ref field, value); } = "";

        public bool IsDone { get; set => Change(ref field, value); }

        protected override void Paint(Pen pen)
        {
            if (!IsDone)
                pen.Sprite(IsOn ? "chip.on" : "well.paper", Box);
            if (!IsDone && !IsOn && Hover > 0)
                pen.Sprite("chip.on", Box, Tint.Alpha(Hover * 0.4f));
            pen.Icon(IsDone ? "CheckBold" : Icon, new Vector2(Box.Left + 22, 0), 20, IsDone ? Palette.Jade.Darker(0.25f) : Palette.Rust);
            pen.Text(Text, Box.SkipLeft(38).SkipRight(8), Lettering.Label.In(Palette.Ink), IsDone ? 0 : 0.4f);
        }
    }
}
