using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class EquipWeaponPage
{
    private const int MostSlots = 3;
    private const float SlotSize = 76, ChangesTop = 186, KeyRoom = 76;

    private Chooser<Thing, ThingCell> weapons = null!;
    private CompanyList bearers = null!;
    private ChoiceRow<SignChip> hands = null!;
    private ListRules rules = null!;
    private readonly DraggedThing dragged = new();
    private BearerHead bearer = null!;
    private readonly ThingCard[] infoWeaponsCards = new ThingCard[MostSlots];
    private WeaponChanges changes = null!;
    private EnamelButton hold = null!, carry = null!;

    /// <summary>The unit's details have the usual height; the rest of the sheet stays free.</summary>
    private static readonly SheetFrame Upper = new(Frame.Top, Screen.LayoutHeight - Frame.Top - SectionPage.SheetHeight);

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Equip_title";
        // One of the two lists is shown: weapons for a unit, or units for a weapon.
        Children.Add(weapons = new(Frame, ThingCell.InList, MakeWeapon, FillWeapon)
        {
            NameOf = static thing => thing.Title, IsSame = static (one, other) => one.IsSame(other), Changed = Compare,
            Position = new Vector2(ListAndSheet.ListX, 0),
        });
        Children.Add(bearers = new CompanyList(
            this, Frame, new(136, 176, 5),
            static press => new UnitsCard { Clicked = press }, static (card, who, isChosen) => card.Show(who, new(IsChosen: isChosen)))
        {
            IsListed = one => CanCarry(one.Kind, chosen), Changed = ChooseBearer, Position = new Vector2(ListAndSheet.ListX, 0),
        });
        weapons.Head.Kinds = hands = Kinds.Hands();
        hands.Chosen = _ => ListWeapons();
        rules = new ListRules(this, weapons.Head, areSkills: false, ListWeapons);
        bearers.Head.Offer(order: true, filter: false);
        Children.Add(dragged);
        for (int i = 0; i < MostSlots; i++)
        {
            int slot = i;
            Vector2 place = new(SlotSize / 2 + 98 - ListAndSheet.TextWidth / 2 + i * (SlotSize + 14), 98);
            infoWeaponsCards[i] = new ThingCard
            {
                Name = $"place {i + 1}", Width = SlotSize, Height = SlotSize, Position = place, Clicked = () => PressSlot(slot),
                Parts = { new Explains(() => Carried.ElementAtOrDefault(slot) is { } weapon ? Thing.Of(weapon).InFull : null) },
            };
        }
        Children.Add(new PaperPanel
        {
            Name = "bearer", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Upper.AtTop([bearer = new BearerHead { Position = new Vector2(0, 166) }, .. infoWeaponsCards]),
                (changes = new WeaponChanges(ListAndSheet.TextWidth) { Parts = { Frame.Fill(ChangesTop, KeyRoom) } }),
                Frame.AtFoot(
                    hold = new TealButton
                    {
                        Name = "hold", Clicked = Hold, Caption = "Equip_hold", Icon = "HandBackRight", Width = 186, Height = 54,
                        Position = new Vector2(-115, Frame.FootLine),
                    },
                    carry = new GoldButton
                    {
                        Name = "carry", Clicked = Carry, Width = 220, Height = 54, Position = new Vector2(98, Frame.FootLine),
                    }),
            },
        });
    }

    /// <summary>Makes a cell whose weapon can be pressed, or dragged to a place.</summary>
    private ThingCell MakeWeapon(Action press)
    {
        ThingCell cell = new() { Clicked = press };
        dragged.TakesFrom(cell.Card, () => weapons.List.RecordOf(cell), Drop);
        return cell;
    }

    /// <summary>Fills a cell. An arrow marks weapons that are stronger than the one in hand.</summary>
    private void FillWeapon(ThingCell cell, Thing thing, bool isChosen)
    {
        cell.Show(thing, isChosen);
        cell.Card.Mark = IsStronger(thing) ? "ArrowUpBold" : "";
    }
}
