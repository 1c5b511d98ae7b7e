using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitPage
{
    private const int Columns = 5;
    private const float CellWidth = 136, CellHeight = 176;

    private RecordList<UnitObject, UnitsCard> units = null!;
    private TeamStrip strip = null!;
    private SecondTabSwitcher teamTabs = null!;
    private UnitSheet sheet = null!;
    private EnamelButton sort = null!, filter = null!, join = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(new LacquerPanel
        {
            Name = "company", Width = Columns * CellWidth + 56, Position = new Vector2(-252, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                AtTop(
                    strip = new TeamStrip
                    {
                        Name = "team", Position = new Vector2(-124, 168), Chosen = id => Press(ClientData.instance.GetUnit(id)!),
                    },
                    teamTabs = new SecondTabSwitcher { Name = "team tabs", Strips = { this }, Position = new Vector2(229, 168) },
                    new Rule { IsBright = true, Width = 640, Position = new Vector2(0, 114) }),
                (units = new(new(CellWidth, CellHeight, Columns), MakeCard, FillCard)
                {
                    Width = Columns * CellWidth + 22, Ground = Palette.Petrol, Position = new Vector2(6, 0), Empty = { Caption = "Units_none" },
                    Parts = { Anchor.Upright(SheetTop + 119, SheetFoot + 15) },
                }),
            },
        });
        Children.Add(new Widget
        {
            Name = "list keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                new BuyCapButton { Name = "room for units", type = BuyCapButton.CapType.Unit, Position = new Vector2(-262, 0) },
                (sort = new TealButton
                {
                    Name = "sort", Width = 190, Height = Measures.SmallButton, Position = new Vector2(-62, 0), Clicked = ChooseOrder,
                }),
                (filter = new TealButton
                {
                    Name = "filter", Caption = "Filter", Icon = "FilterVariant", Width = 140, Height = Measures.SmallButton,
                    Position = new Vector2(112, 0), Clicked = ChooseFilter,
                }),
            },
        });
        Children.Add(sheet = new UnitSheet { Position = new Vector2(384, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) } });
        sheet.Children.Add(AtFoot(join = new GoldButton
        {
            Name = "join", Width = 300, Height = 56, Position = new Vector2(0, -184), Clicked = JoinOrLeave,
        }));
    }

    private UnitsCard MakeCard()
    {
        UnitsCard card = new();
        card.Clicked = () => Press(units.RecordOf(card));
        return card;
    }

    private void FillCard(UnitsCard card, UnitObject unit)
    {
        card.Show(unit, new(Team.Contains(unit.id) ? Caption.Get("Unit_inTeam") : "", IsChosen: unit == chosen));
    }
}
