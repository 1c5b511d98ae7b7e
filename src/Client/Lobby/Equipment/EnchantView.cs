using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The three enchantments of a weapon. Each casting offers a new one, and the player keeps the better.</summary>
public sealed class EnchantView : WeaponView
{
    private const int Slots = 3, Casts = 11;
    private const float SlotWidth = 250, CastWidth = 117, CastHeight = 80, Gap = 8;

    private readonly SlotSlip[] slots = new SlotSlip[Slots];
    private readonly CastChoice[] casts = new CastChoice[Casts];
    private readonly Label head, hint;

    public EnchantView()
    {
        Parts.Add(new TutorialTrigger { tutorialKey = "weapon_enchant" });
        for (int i = 0; i < Slots; i++)
        {
            int slot = i;
            slots[i] = new SlotSlip(SlotWidth, 70)
            {
                Name = $"enchantment {i + 1}", Position = new Vector2((i - 1) * (SlotWidth + 9), 170),
                Clicked = () => SlotChosen?.Invoke(slot),
            };
        }
        for (int i = 0; i < Casts; i++)
        {
            // The former enchantment stands before the others, as high as both their rows.
            bool isFormer = i == 0;
            int choice = i;
            casts[i] = new CastChoice
            {
                Name = $"cast {i}", Clicked = () => CastChosen?.Invoke(choice), Width = isFormer ? 140 : CastWidth,
                Height = isFormer ? 2 * CastHeight + Gap : CastHeight,
            };
            casts[i].Position = isFormer ? new Vector2(70 - Half, 0)
                : new Vector2(
                    150 + CastWidth / 2 - Half + (i - 1) % 5 * (CastWidth + Gap), ((i - 1) / 5 * -2 + 1) * (CastHeight + Gap) / 2);
        }
        Children.Add(SectionPage.Frame.Spread(FootHeight,
        [
            .. slots, head = Head("Enchant_keep", -Half, 110), .. casts,
            hint = new Label
            {
                Name = "hint", Caption = "Enchant_hint", Style = Lettering.Body, Width = 2 * Half - 24, Height = 60, Wraps = true,
                Align = new Vector2(0, 1), Position = new Vector2(0, 90),
            },
        ]));
        Children.Add(SectionPage.AtFoot(
            Price = new CostRow { Name = "price", Position = new Vector2(-Half, -176) },
            Ten = new TealButton
            {
                Name = "ten times", Caption = "Enchant_ten", Icon = "Creation", Width = 172, Height = 56, Position = new Vector2(112, -176),
            },
            Once = new GoldButton { Name = "once", Width = 178, Height = 56, Position = new Vector2(Half - 89, -176) }));
    }

    public Action<int>? SlotChosen { get; init; }

    /// <summary>Called when the player chooses which of the cast enchantments to keep.</summary>
    public Action<int>? CastChosen { get; init; }

    /// <summary>The price of one casting.</summary>
    public CostRow Price { get; }

    public EnamelButton Ten { get; }

    /// <summary>Casts once, or keeps the chosen enchantment.</summary>
    public EnamelButton Once { get; }

    /// <param name="levels">The weapon level that each enchantment needs.</param>
    /// <param name="chosen">The place of the chosen enchantment.</param>
    /// <param name="cast">The new enchantments to choose from, after the former one.</param>
    public void Show(
        Thing thing, IReadOnlyList<int> levels, int chosen, IReadOnlyList<EnchantData> cast, int kept, int gems, params Goods[] costs)
    {
        WeaponObject weapon = thing.Weapon!;
        for (int i = 0; i < Slots; i++)
        {
            EnchantData? enchantment = i == chosen && cast.Count > 0 ? cast[0] : weapon.enchant?.ElementAtOrDefault(i);
            enchantment = enchantment is { type: 0 } ? null : enchantment;
            SlotState state = weapon.lv < levels[i] ? SlotState.Closed : enchantment is null ? SlotState.Empty : SlotState.Filled;
            slots[i].Show(
                state,
                enchantment is null ? Caption.Get(state == SlotState.Closed ? "Enchant_closed" : "Enchant_none")
                    : $"{Caption.GetUnitProp(enchantment.type)} +{Written(enchantment.value)}",
                state == SlotState.Closed ? Caption.Get("Reform_later", Written(levels[i])) : Caption.Get("Enchant_number", Written(i + 1)),
                sign: enchantment is null ? "" : Abilities.SignOf(enchantment.type));
            slots[i].IsChosen = i == chosen;
        }
        bool isChoosing = cast.Count > 0;
        (head.Object.Active, hint.Object.Active) = (isChoosing, !isChoosing);
        casts.Fill(cast, (slip, one, i) => slip.Show(one, cast[0], i == kept));
        Price.Set(costs);
        Price.SetShown(!isChoosing);
        Ten.SetShown(!isChoosing);
        if (isChoosing)
            (Once.Caption, Once.Icon, Once.Enabled) = ("Enchant_take", "CheckBold", kept >= 0);
        else
            Offer(Once, Price, "Enchant_once", "Creation", gems);
    }

    /// <summary>One of the enchantments to choose from, with an arrow where it is better than the former one.</summary>
    private sealed class CastChoice : Slip
    {
        private EnchantData shown = new(), former = new();

        public void Show(EnchantData enchantment, EnchantData former, bool isKept)
        {
            (shown, this.former, IsChosen) = (enchantment, former, isKept);
            Repaint();
        }

        protected override void Paint(Pen pen)
        {
            base.Paint(pen);
            bool isFormer = shown == former, isBetter = !isFormer && shown.type == former.type && shown.value > former.value;
            bool isNone = shown.type == 0;
            if (!isNone)
            {
                pen.Icon(Abilities.SignOf(shown.type), new Vector2(-28, 10), 22, Palette.Bronze);
                pen.Text("+" + Written(shown.value), Box.At(18, 10, 60, 26), Lettering.Number.At(22));
            }
            pen.Text(
                isNone ? Caption.Get("Enchant_none") : Caption.GetUnitProp(shown.type), Box.At(0, -18, Width - 12, 20), Lettering.Small,
                0.5f);
            if (isFormer)
                pen.Text(Caption.Get("Enchant_former"), Box.Inset(8, 12).TakeTop(22), Lettering.Label, 0.5f);
            if (isBetter)
                pen.Icon("ArrowUpBold", new Vector2(Box.Right - 14, 10), 18, Palette.Jade.Darker(0.2f));
            if (IsChosen)
                pen.Icon("CheckCircle", new Vector2(Box.Left + 14, Box.Top - 14), 20, Palette.Jade.Darker(0.2f));
        }
    }
}
