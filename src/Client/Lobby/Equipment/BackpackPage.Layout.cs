using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class BackpackPage
{
    private const int Columns = 6;
    private const float CellWidth = 114, CellHeight = 136;

    private ChoiceRow<Tab> tabs = null!;
    private Chooser<Thing, ThingCell> things = null!;
    private GoodsPane pane = null!;
    private Widget weaponKeys = null!;
    private EnamelButton carried = null!, sell = null!;
    private ChoiceRow<SignChip> elements = null!, hands = null!, colours = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(things = new(Frame, new(CellWidth, CellHeight, Columns), static press => new ThingCell { Clicked = press }, static (cell, thing, isChosen) => cell.Show(thing, isChosen))
        {
            NameOf = static thing => thing.Title, Changed = ShowChosen, Position = new Vector2(ListAndSheet.ListX, 0),
        });
        Children.Add(pane = new GoodsPane());
        Children.Add(Frame.Above(tabs = new ChoiceRow<Tab>(124, 44, "Bag_skills", "Bag_items", "Bag_weapons", "Bag_jewels")
        {
            Name = "tabs", Pivot = Pivot.Right, Position = new Vector2(102, 21), Chosen = ShowTab,
        }));
        Children.Add(weaponKeys = new Widget
        {
            Name = "weapon keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                new BuyCapButton { Name = "room for weapons", type = BuyCapButton.CapType.Weapon, Position = new Vector2(232, 0) },
                (carried = new TealButton
                {
                    Name = "carried", Caption = "Bag_stored", Icon = "BagPersonal", Width = 150, Height = Measures.SmallButton,
                    Position = new Vector2(394, 0),
                }),
                (sell = new TealButton
                {
                    Name = "sell", Caption = "Bag_sort", Icon = "Broom", Width = 136, Height = Measures.SmallButton,
                    Position = new Vector2(546, 0),
                }),
            },
        });
        (elements, hands, colours) = (Kinds.Elements(hasAll: false), Kinds.Hands(), Kinds.Colours());
        foreach (ChoiceRow<SignChip> kinds in (ChoiceRow<SignChip>[])[elements, hands, colours])
            kinds.Chosen = _ => List();
        things.List.Empty.Caption = "Bag_empty";
    }
}
