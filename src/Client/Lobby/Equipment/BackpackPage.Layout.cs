using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class BackpackPage
{
    private const float KeyLine = 51;

    private Chooser<Thing, ThingCell> things = null!;
    private BackpackContent pane = null!;
    private ListRules? rules;

    /// <summary>The key to the other things, in use or stored; null where all are listed together.</summary>
    private EnamelButton? used;

    /// <summary>The filter of the list; null for items, which have no kinds.</summary>
    private ChoiceRow<SignChip>? kinds;

    private int Kind => kinds?.CurrentChoice.Value ?? Kinds.All;

    protected override void Build()
    {
        Depth = 20;
        Children.Add(things = new(
            SectionPage.Frame, ThingCell.InList,
            static press => new ThingCell { Clicked = press }, static (cell, thing, isChosen) => cell.Show(thing, isChosen))
        {
            Find = Find, Changed = ShowChosen, Position = new Vector2(ListAndSheet.ListX, 0),
            IsSame = static (one, other) => one.IsSame(other), List = { Empty = { Caption = "Bag_empty" } },
        });
        Children.Add(pane = new BackpackContent());
        things.Head.Kinds = kinds = bagMode switch
        {
            BagMode.SKILL => Kinds.Elements(),
            BagMode.WEAPON => Kinds.Hands(),
            BagMode.JEWELRY => Kinds.Colours(),
            _ => null,
        };
        kinds?.Chosen = _ => List();
        if (bagMode is BagMode.SKILL or BagMode.WEAPON)
        {
            rules = new ListRules(this, things.Head, areSkills: bagMode == BagMode.SKILL, List);
        }
        else
        {
            things.Head.Offer(order: true, filter: false);
            things.Head.Order.Clicked = () => (bagMode == BagMode.ITEM ? itemOrder : jewelOrder).Choose(0, List);
        }
        if (bagMode is BagMode.WEAPON or BagMode.JEWELRY)
            Children.Add(SectionPage.Frame.Above(MakeKeys()));
        Parts.Add(new Follows(Topic.Account, () => things.List.InPlace(List)));
    }

    private Widget[] MakeKeys()
    {
        used = new TealButton
        {
            Name = "in use", Width = 150, Height = Measures.SmallButton, TakesBack = true, Clicked = SwitchUsed,
            Position = new Vector2(bagMode == BagMode.WEAPON ? 394 : 539, KeyLine),
        };
        return bagMode == BagMode.JEWELRY ? [used] :
        [
            new BuyCapButton { Name = "room for weapons", type = BuyCapButton.CapType.Weapon, Position = new Vector2(232, KeyLine) }, used,
            new TealButton
            {
                Name = "sort out", Caption = "Bag_sort", Icon = "Broom", Width = 136, Height = Measures.SmallButton,
                Position = new Vector2(546, KeyLine),
                Parts = { new ButtonController { goURL = SelectWeaponListPage.Address, comesBack = true } },
            },
        ];
    }
}
