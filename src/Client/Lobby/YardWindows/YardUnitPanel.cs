using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// A unit of the company with its skills and its story, in the yard. Arrows lead through the list from which it was opened.
/// </summary>
public abstract class YardUnitPanel : YardPanel
{
    private const int Skills = 3;
    private const float MoreWidth = 748, LeftX = -168, RightX = 194, StoryWidth = 300, HeadLine = 244, SlipStep = 72, KeyStep = 62,
        LastKey = -236;

    private readonly SkillSlip[] skills = new SkillSlip[Skills];
    private Widget[] keys = [];
    private IReadOnlyList<int> neighbours = [];
    private UnitSheet sheet = null!;
    private Label place = null!, story = null!;

    public ShownUnit? Who { get; private set; }

    /// <param name="neighbours">The units that the arrows lead to.</param>
    protected static void Open<TPanel>(ShownUnit who, IReadOnlyList<int> neighbours)
        where TPanel : YardUnitPanel, new() => Open<TPanel>(panel =>
    {
        panel.neighbours = neighbours;
        panel.Show(who);
    });

    /// <summary>The buttons for the unit, from top to bottom.</summary>
    protected abstract Widget[] MakeKeys();

    /// <summary>Shows the keys that the unit can use.</summary>
    protected abstract void ShowKeys(ShownUnit who);

    private void Show(ShownUnit who)
    {
        if (who.Unit is not { } unit)
            return;
        Who = who;
        sheet.Show(unit);
        for (int i = 0; i < Skills; i++)
            skills[i].ShowPlace(who, i);
        ShowKeys(who);
        float line = LastKey;
        foreach (Widget key in keys.Where(static key => key.Object.Active).Reverse())
        {
            key.Position = new Vector2(LeftX, line);
            line += KeyStep;
        }
        story.Text = UnitStoryPage.WordsAbout(unit);
        place.Text = Caption.Get("Unit_place", $"{neighbours.ToList().IndexOf(who.Id) + 1}", $"{neighbours.Count}");
    }

    protected sealed override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account | Topic.Teams, Follow));
        Head.Caption = "Place_units";
        for (int i = 0; i < Skills; i++)
        {
            int slot = i;
            skills[i] = new SkillSlip
            {
                Name = $"place {i}", DisabledColor = Color.White, Position = new Vector2(LeftX, HeadLine - 52 - i * SlipStep),
                Clicked = () => Teach(slot),
            };
        }
        keys = MakeKeys();
        foreach (Widget key in keys)
            (key.Width, key.Height) = (354, 54);
        Children.Add(sheet = new UnitSheet(Frame) { Position = new Vector2(-381, 0), Parts = { Frame.Fill() } });
        sheet.Children.Add(Frame.AtFoot(
            new RoundButton { Name = "previous", Icon = "ChevronLeft", Position = new Vector2(-90, LastKey), Clicked = () => Step(-1) },
            place = new Label { Name = "place", Style = Lettering.Strong, Position = new Vector2(0, LastKey) },
            new RoundButton { Name = "next", Icon = "ChevronRight", Position = new Vector2(90, LastKey), Clicked = () => Step(1) }));
        Children.Add(new PaperPanel
        {
            Name = "more", Width = MoreWidth, Position = new Vector2(242, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop([MakeHeading("Arms_skills", LeftX - 177), MakeHeading("Yard_story", RightX - StoryWidth / 2), .. skills]),
                new ScrollList
                {
                    Name = "story", Width = StoryWidth + 8, Ground = Palette.Cream, Position = new Vector2(RightX + 4, 0),
                    Parts = { Frame.Fill(above: 66, below: 24) },
                    Items =
                    {
                        (story = new Label
                        {
                            Name = "words", Style = Lettering.Body, Width = StoryWidth - 20, Wraps = true, Fit = TextFit.Grow,
                            Pivot = Pivot.TopLeft, Position = new Vector2(4, -4),
                        }),
                    },
                },
                Frame.AtFoot(keys),
            },
        });
    }

    private static Label MakeHeading(string caption, float x) => new()
    {
        Name = "heading", Caption = caption, Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(x, HeadLine),
    };

    private void Step(int way)
    {
        int next = MiscUtilities.WrapInt(neighbours.ToList().IndexOf(Who?.Id ?? -1) + way, neighbours.Count);
        if ((Who is { IsMadeUp: true } ? ShownUnit.AtFirst(neighbours[next]) : ShownUnit.Own(neighbours[next])) is { } who)
            Show(who);
    }

    /// <summary>Makes the key that opens the list for dismissals, which shows the unit's worth and whether it can be dismissed.</summary>
    protected EnamelButton MakeDismissKey() => new PaperButton
    {
        Name = "dismiss", Caption = "Unit_dismiss", Icon = "HomeExportOutline", Clicked = () =>
        {
            if (Who is not { } who)
                return;
            Purpose dismissal = Purposes.Dismissal;
            SelectListPage.Open(dismissal);
            if (dismissal.Refusal(who) == "")
                dismissal.AskFirst(who, () => UIFrameManager.GetPage<SelectListPage>()?.Choose(who.Id));
        },
    };

    private void Teach(int slot)
    {
        if (Who is { IsOwn: true, Unit: { } unit })
            SkillSelector.Open(unit, slot);
    }

    /// <summary>Follows the account: the unit shown may have changed, or have left the company.</summary>
    private void Follow()
    {
        if (Who is not { IsOwn: true })
            return;
        neighbours = [.. neighbours.Where(static id => ShownUnit.Own(id) is not null)];
        if (ShownUnit.Own(Who.Id) is { } now)
            Show(now);
        else
            Close();
    }
}
