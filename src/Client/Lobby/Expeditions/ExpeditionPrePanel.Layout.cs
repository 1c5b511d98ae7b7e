using System.Numerics;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Expeditions;

public sealed partial class ExpeditionPrePanel
{
    private const int MostSoldiers = 5, MostLines = 6, Columns = 5;
    private const float Top = 150, Foot = 18, ListWidth = 724, ListX = -250, SheetWidth = 484, SheetX = 374, SheetTop = 78, Inside = 436, SlotStep = 88;

    private const float SheetHeight = Screen.LayoutHeight - SheetTop - Foot;

    private readonly PortraitCard[] soldiers = new PortraitCard[MostSoldiers];
    private readonly ConditionRow[] lines = new ConditionRow[MostLines];

    private EnamelButton auto = null!;
    private Chooser<Candidate, UnitsCard> units = null!;
    private Label emptySoldierLabel = null!, successRateLabel = null!, expeditionTimeLabel = null!;
    private GlassBar successRate = null!;
    private PriceButton go = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < MostSoldiers; i++)
            soldiers[i] = new PortraitCard { Name = $"soldier {i}", Width = 80, Height = 84 };
        for (int i = 0; i < MostLines; i++)
            lines[i] = new ConditionRow { Name = $"line {i}", Width = Inside, Height = 32, Position = new Vector2(0, 80 - i * 34) };
        Children.Add(units = new(Frame, new(136, 176, Columns), static press => new UnitsCard { Clicked = press }, Fill)
        {
            Name = "company", NameOf = static candidate => candidate.Unit.GetLocalName(), Position = new Vector2(ListX, 0), List = { Empty = { Caption = "Units_none" } },
            Pressed = PressSoldier,
        });
        units.Head.Order.Clicked = ChooseOrder;
        units.Head.Filter.Clicked = ChooseFilter;
        Children.Add(new PaperPanel
        {
            Name = "party", Width = SheetWidth, Position = new Vector2(SheetX, 0), Parts = { Anchor.Upright(SheetTop, Foot) },
            Children =
            {
                new Widget
                {
                    Name = "top", Size = Vector2.Zero, Parts = { Anchor.Upright(top: SheetTop + SheetHeight / 2) },
                    Children = { PartyAndOdds() },
                },
                new Widget
                {
                    Name = "foot", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: Foot) },
                    Children =
                    {
                        new Rule { Width = Inside, Position = new Vector2(0, 182) },
                        new Label
                        {
                            Caption = "Journey_success", Style = Lettering.Label, Pivot = Pivot.Left,
                            Position = new Vector2(-Inside / 2, 160),
                        },
                        (successRateLabel = new Label
                        {
                            Name = "success", Style = Lettering.Number.At(24), Pivot = Pivot.Right, Position = new Vector2(40, 158),
                        }),
                        (successRate = new GlassBar
                        {
                            Name = "success bar", Width = 258, Height = 14, Position = new Vector2(129 - Inside / 2, 134),
                        }),
                        new Label
                        {
                            Caption = "Journey_time", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(72, 160),
                        },
                        (expeditionTimeLabel = new Label
                        {
                            Name = "time", Style = Lettering.Number.At(24), Pivot = Pivot.Left, Position = new Vector2(72, 134),
                        }),
                        (go = new PriceButton
                        {
                            Name = "send out", Clicked = Go, Caption = "Journey_go", Icon = "BagPersonal", Width = Inside, Height = 74,
                            Position = new Vector2(0, 62),
                        }),
                    },
                },
            },
        });
    }

    /// <summary>Who goes, and what that means. Positions count from the middle of a sheet of the usual height.</summary>
    private Widget PartyAndOdds() => new()
    {
        Name = "party and odds", Size = Vector2.Zero,
        Children =
        {
            new Label
            {
                Caption = "Journey_party", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 270),
            },
            (auto = new TealButton
            {
                Name = "choose for me", Clicked = ChooseForMe, Caption = "Journey_auto", Icon = "AutoFix", Width = 180, Height = Measures.Touch,
                Position = new Vector2(Inside / 2 - 90, 268),
            }),
            soldiers,
            (emptySoldierLabel = new Label
            {
                Name = "nobody", Style = Lettering.Label, Width = Inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 190),
            }),
            new Rule { Width = Inside, Position = new Vector2(0, 128) },
            new Label { Caption = "Journey_helps", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 108) },
            lines,
        },
    };

    private static void Fill(UnitsCard card, Candidate candidate, bool isChosen) => card.Show(
        candidate.Unit, new(candidate.Place > 0 ? Caption.Get("Journey_goes") : candidate.IsBound ? Caption.Get("Journey_bound") : "", candidate.Place > 0, WhyNot: candidate.WhyNot, Helps: candidate.Helps));

    /// <summary>As many places as the errand asks for, around the middle.</summary>
    private void ShowPlaces(int count)
    {
        for (int i = 0; i < MostSoldiers; i++)
        {
            soldiers[i].Position = new Vector2((i - (count - 1) / 2f) * SlotStep, 190);
            soldiers[i].Object.Active = i < count;
        }
    }
}
