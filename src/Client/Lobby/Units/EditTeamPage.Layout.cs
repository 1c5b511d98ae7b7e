using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

public sealed partial class EditTeamPage
{
    private const int Columns = 10;
    private const float CellWidth = 118, CellHeight = 118, RowHeight = 238;

    private TeamRow row = null!;
    private SecondTabSwitcher teams = null!;
    private EnamelButton takeOut = null!;
    private Chooser<UnitObject, UnitsCard> units = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Teams";
        Children.Add(new PaperPanel
        {
            Name = "team", Touchable = true, Width = 1232, Height = RowHeight, Parts = { Anchor.Upright(top: Frame.Top) },
            Children =
            {
                (row = new TeamRow { Name = "places", Pressed = ChoosePlace, Position = new Vector2(0, 0) }),
                (teams = new SecondTabSwitcher { Name = "team tabs", Strips = { this }, Position = new Vector2(468, 58) }),
                (takeOut = new PaperButton
                {
                    Name = "take out", Caption = "Choose_empty", Width = 200, Height = 52, Position = new Vector2(468, -62),
                }),
            },
        });
        Children.Add(units = new(Frame.Below(RowHeight + 14), new(CellWidth, CellHeight, Columns), static press => new UnitsCard
        {
            Width = 106, Height = 110, Clicked = press,
        }, Fill)
        {
            Name = "company", NameOf = static unit => unit.GetLocalName(), List = { Empty = { Caption = "Units_none" } },
        });
    }
}
