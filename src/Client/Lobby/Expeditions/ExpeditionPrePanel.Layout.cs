using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Expeditions;

public sealed partial class ExpeditionPrePanel
{
    private const int MostSoldiers = 5, Columns = 5, MostLines = 7;
    private const float Foot = 18, ListX = -250, SheetWidth = 484, SheetX = 374, SheetTop = 78, Inside = 436, SlotStep = 88;
    private const float LinesTop = SheetTop + 190, LineStep = 35;

    private readonly UnitsCard[] soldiers = new UnitsCard[MostSoldiers];

    private Chooser<Candidate, UnitsCard> units = null!;
    private RecordList<ErrandFact, ErrandLine> lines = null!;
    private Label chosen = null!, chance = null!, successRateLabel = null!, expeditionTimeLabel = null!;
    private GlassBar successRate = null!;
    private PlaceView view = null!;
    private RoundButton webBtn = null!;
    private PriceButton go = null!;
    private ListOrder order = null!;
    private UnitFilter filter = null!;

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account | Topic.Teams, () => units.List.InPlace(Refresh)));
        for (int i = 0; i < MostSoldiers; i++)
        {
            int place = i;
            soldiers[i] = new UnitsCard { Width = 80, Height = 84, TakesBack = true, Clicked = () => PressPlace(place) };
        }
        Children.Add(units = new(Frame, new(136, 176, Columns), static press => new UnitsCard { Clicked = press }, Fill)
        {
            Name = "company", NameOf = static candidate => candidate.Unit.GetLocalName(), Pressed = PressSoldier,
            Position = new Vector2(ListX, 0), List = { Empty = { Caption = "Units_none" } },
        });
        order = new ListOrder(this, units.Head.Order, "units", "Level", Refresh);
        filter = new UnitFilter(
            this, units.Head.Filter, Refresh, [FilterUtility.TypeUnit.TypeUnit_Expedition, .. FilterUtility.UsualTypes]);
        Children.Add(new PaperPanel
        {
            Name = "party", Width = SheetWidth, Position = new Vector2(SheetX, 0), Parts = { Anchor.Upright(SheetTop, Foot) },
            Children =
            {
                new Widget { Name = "top", Size = Vector2.Zero, Parts = { Anchor.Upright(top: SheetTop) }, Children = { Party() } },
                (lines = new(new(Inside, LineStep), static () => new ErrandLine { Width = Inside }, static (line, fact) => line.Show(fact))
                {
                    Name = "what helps", Width = Inside + 18, Height = MostLines * LineStep, Ground = Palette.Cream,
                    Position = new Vector2(9, 0), Parts = { Anchor.Upright(top: LinesTop) },
                }),
                (view = new View
                {
                    Name = "view", IsSmall = true, Width = Inside,
                    Parts = { Anchor.Upright(LinesTop + MostLines * LineStep + 12, Foot + 206) },
                }),
                new Widget { Name = "foot", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: Foot) }, Children = { Odds() } },
            },
        });
    }

    /// <summary>The party. Positions count from the upper edge of the sheet.</summary>
    private Widget Party() => new()
    {
        Name = "who goes", Size = Vector2.Zero,
        Children =
        {
            new Label
            {
                Caption = "Journey_party", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, -40),
            },
            (chosen = new Label
            {
                Name = "chosen", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2 + 174, -42),
            }),
            (webBtn = new RoundButton
            {
                Name = "read more", Icon = "Web", Diameter = 34, Clicked = ReadMore, Position = new Vector2(Inside / 2 - 17, -176),
            }),
            new TealButton
            {
                Name = "choose for me", Clicked = ChooseForMe, Caption = "Journey_auto", Icon = "AutoFix",
                Width = 180, Height = Measures.Touch, Position = new Vector2(Inside / 2 - 90, -42),
            },
            soldiers,
            new Label
            {
                Caption = "Journey_helps", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, -176),
            },
        },
    };

    /// <summary>The chances, and the button to start. Positions count from the lower edge of the sheet.</summary>
    private Widget Odds() => new()
    {
        Name = "odds", Size = Vector2.Zero,
        Children =
        {
            new Rule { Width = Inside, Position = new Vector2(0, 180) },
            (chance = new Label
            {
                Name = "chance", Style = Lettering.Label, Width = 280, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 158),
            }),
            (successRateLabel = new Label
            {
                Name = "success", Style = Lettering.Number.At(24), Pivot = Pivot.Right, Position = new Vector2(40, 132),
            }),
            (successRate = new GlassBar { Name = "success bar", Width = 146, Height = 14, Position = new Vector2(73 - Inside / 2, 132) }),
            new Label { Caption = "Journey_time", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(72, 158) },
            (expeditionTimeLabel = new Label
            {
                Name = "time", Style = Lettering.Number.At(24), Pivot = Pivot.Left, Position = new Vector2(72, 132),
            }),
            (go = new PriceButton
            {
                Name = "send out", Clicked = Go, Caption = "Journey_go", Icon = "BagPersonal", Width = Inside, Height = 74,
                Position = new Vector2(0, 62),
            }),
        },
    };

    private void Fill(UnitsCard card, Candidate candidate, bool isChosen)
    {
        bool isGoing = soldierUnitID.Contains(candidate.Unit.id);
        string duty = isGoing ? Caption.Get("Journey_goes") : candidate.Duty;
        card.Show(candidate.Unit, new(duty, isGoing, WhyNot: candidate.WhyNot, Helps: candidate.Helps));
    }

    /// <summary>Shows as many places as the errand asks for, centred.</summary>
    private void ShowPlaces(int count)
    {
        for (int i = 0; i < MostSoldiers; i++)
        {
            soldiers[i].Position = new Vector2((i - (count - 1) / 2f) * SlotStep, -118);
            soldiers[i].SetShown(i < count);
            if (i >= count)
                continue;
            soldiers[i].Show(ShownUnit.Own(i < soldierUnitID.Count ? soldierUnitID[i] : -1));
            soldiers[i].Name = $"soldier {i}";
        }
    }

    /// <summary>A picture of the errand's destination. Only high windows have room for it.</summary>
    private sealed class View : PlaceView
    {
        private const float Least = 90, Frame = 4;

        protected override void Paint(Pen pen)
        {
            if (Height < Least)
                return;
            base.Paint(pen);
            pen.Sprite("frame", Box.Inset(-Frame));
        }
    }
}
