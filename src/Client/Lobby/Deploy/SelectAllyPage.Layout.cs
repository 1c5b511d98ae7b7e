using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class SelectAllyPage
{
    private const float Inside = ListAndSheet.TextWidth, Left = -Inside / 2, BesideFace = Left + 166, BesideSkill = Left + 66,
        FootHeight = 92;
    private const int Skills = 3;

    /// <summary>Leaves room above the sheets for tabs of a hundred friends each.</summary>
    private static readonly SheetFrame Sheets = Frame.Below(22);

    private readonly GoodsFrame[] skillIcons = new GoodsFrame[Skills];
    private readonly Label[] skillNames = new Label[Skills], skillTexts = new Label[Skills];

    private PlayerChooser friends = null!;
    private ListOrder order = null!;
    private SecondTabSwitcher hundreds = null!;
    private Widget about = null!;
    private PortraitCard portrait = null!;
    private Label unitName = null!, unitTitle = null!, owner = null!, lowered = null!;
    private GoldButton ask = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Ally_title";
        Children.Add(friends = new PlayerChooser(Sheets, LineOf)
        {
            Changed = Look, ClickedTwice = TakeAlong, List = { Empty = { Caption = "Ally_none" } },
        });
        friends.Head.Offer(order: true, filter: false);
        order = PlayerOrder.On(this, friends.Head, Sort);
        friends.Head.Search.Changed += _ => LookEverywhere();
        Children.Add(new Widget
        {
            Name = "parts", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children = { (hundreds = new SecondTabSwitcher { Name = "hundreds", Position = new Vector2(496, 4), Chosen = _ => Reload() }) },
        });
        Children.Add(new PaperPanel
        {
            Name = "who", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Sheets.Fill() },
            Children =
            {
                (about = Sheets.Spread(
                    FootHeight,
                    [
                        MakeWho(), new Rule { Width = Inside, Position = new Vector2(0, 42) },
                        new Label
                        {
                            Caption = "Ally_brings", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Left, 22),
                        },
                        .. Enumerable.Range(0, Skills).Select(MakeSkill),
                    ])),
                Sheets.AtFoot(ask = new GoldButton
                {
                    Name = "ask along", Clicked = Take, Caption = "Ally_ask", Icon = "HandHeart", Width = Inside, Height = 64,
                    Position = new Vector2(0, Sheets.FootLine + 2),
                }),
            },
        });
    }

    internal static string LineOf(PlayerInfo friend) =>
        $"{friend.Leader.GetLocalName(friend.Profile)}, {Caption.GetClusterName(friend.Leader.Kind?.GetCluster() ?? 0)}";

    private Widget MakeWho() => new()
    {
        Name = "who", Size = Vector2.Zero, Position = new Vector2(0, 156),
        Children =
        {
            (portrait = new PortraitCard
            {
                Name = "portrait", Width = 146, Height = 192, Position = new Vector2(Left + 73, 0),
                Parts = { new Explains(() => fighting?.About()) { More = ShowDetails } },
            }),
            (owner = new Label
            {
                Name = "friend", Style = Lettering.Heading, ReadsMarks = false, Width = -Left - BesideFace, Height = 66, Wraps = true,
                Pivot = Pivot.TopLeft,
                Position = new Vector2(BesideFace, 92),
            }),
            (unitName = Line("unit", Lettering.Subheading, BesideFace, 8)), (unitTitle = Line("title", Lettering.Label, BesideFace, -18)),
            (lowered = new Label
            {
                Name = "lowered", Style = Lettering.Small, Width = -Left - BesideFace, Height = 56, Wraps = true, Pivot = Pivot.TopLeft,
                Position = new Vector2(BesideFace, -38),
            }),
        },
    };

    private Widget MakeSkill(int place) => new()
    {
        Name = $"skill {place}", Size = Vector2.Zero, Position = new Vector2(0, -22 - place * 64),
        Children =
        {
            (skillIcons[place] = new GoodsFrame { Name = "icon", Width = 52, Height = 52, Position = new Vector2(Left + 26, 0) }),
            (skillNames[place] = Line("name", Lettering.Strong, BesideSkill, 15)),
            (skillTexts[place] = new Label
            {
                Name = "text", Style = Lettering.Small, Width = -Left - BesideSkill, Height = 36, Wraps = true, Pivot = Pivot.TopLeft,
                Position = new Vector2(BesideSkill, 3),
            }),
        },
    };

    private static Label Line(string name, TextStyle style, float x, float y) => new()
    {
        Name = name, Style = style, Width = -Left - x, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(x, y),
    };
}
