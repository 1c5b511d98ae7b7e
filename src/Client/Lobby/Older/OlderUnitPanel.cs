using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>
/// A unit of the company with its skills and its story, for the older lobby. Arrows lead through the list from which it was opened.
/// </summary>
public abstract class OlderUnitPanel : OlderPanel
{
    private const float SideWidth = 430, TextWidth = 354, SlipStep = 70;

    private readonly SkillSlip[] skills = new SkillSlip[3];
    private IReadOnlyList<int> neighbours = [];
    private UnitSheet sheet = null!;
    private Label place = null!, story = null!;

    protected OlderUnitPanel() => Parts.Add(new Follows(Topic.Account, Follow));

    public ShownUnit? Who { get; private set; }

    /// <param name="neighbours">The units that the arrows lead to.</param>
    protected static void Open<TPanel>(ShownUnit who, IReadOnlyList<int> neighbours)
        where TPanel : OlderUnitPanel, new() => Open<TPanel>(panel =>
    {
        panel.neighbours = neighbours;
        panel.Show(who);
    });

    /// <summary>The keys for the unit, at the foot of the right sheet.</summary>
    protected abstract Widget[] MakeKeys();

    protected virtual void Show(ShownUnit who)
    {
        if (who.Unit is not { } unit)
            return;
        Who = who;
        sheet.Show(unit);
        for (int i = 0; i < skills.Length; i++)
            skills[i].ShowPlace(unit, i);
        story.Text = UnitStoryPage.WordsAbout(unit);
        place.Text = Caption.Get("Unit_place", $"{neighbours.ToList().IndexOf(who.Id) + 1}", $"{neighbours.Count}");
    }

    protected sealed override Panel BuildWindow()
    {
        for (int i = 0; i < skills.Length; i++)
        {
            int slot = i;
            skills[i] = new SkillSlip
            {
                Name = $"place {i}", DisabledColor = Color.White, Position = new Vector2(0, 170 - i * SlipStep),
                Clicked = () => Teach(slot),
            };
        }
        sheet = new UnitSheet { Position = new Vector2(-219, 0), Parts = { Frame.Fill() } };
        sheet.Children.Add(Frame.AtFoot(
            new RoundButton { Name = "previous", Icon = "ChevronLeft", Position = new Vector2(-90, -184), Clicked = () => Step(-1) },
            place = new Label { Name = "place", Style = Lettering.Strong, Position = new Vector2(0, -184) },
            new RoundButton { Name = "next", Icon = "ChevronRight", Position = new Vector2(90, -184), Clicked = () => Step(1) }));
        return new Panel
        {
            Name = "unit", Width = 908, Parts = { Frame.Fill() },
            Children =
            {
                sheet,
                new PaperPanel
                {
                    Name = "more", Width = SideWidth, Position = new Vector2(239, 0), Parts = { Frame.Fill() },
                    Children =
                    {
                        Frame.AtTop(skills),
                        new ScrollList
                        {
                            Name = "story", Width = TextWidth + 8, Ground = Palette.Cream, Position = new Vector2(4, 0),
                            Parts = { Frame.Fill(above: 236, below: 82) },
                            Items =
                            {
                                (story = new Label
                                {
                                    Name = "words", Style = Lettering.Body, Width = TextWidth - 24, Wraps = true, Fit = TextFit.Grow,
                                    Pivot = Pivot.TopLeft, Position = new Vector2(4, -4),
                                }),
                            },
                        },
                        Frame.AtFoot(MakeKeys()),
                        Frame.AtTop(CloseKey(SideWidth / 2 + 36, 196)),
                    },
                },
            },
        };
    }

    private void Step(int way)
    {
        ButtonSFX.Click();
        int next = (neighbours.ToList().IndexOf(Who?.Id ?? -1) + way + neighbours.Count) % neighbours.Count;
        if (ShownUnit.Own(neighbours[next]) is { } who)
            Show(who);
    }

    private void Teach(int slot)
    {
        if (Who?.Unit is { } unit)
            EquipSkillPage.Open(unit, slot);
    }

    /// <summary>Follows the account: the unit shown may have changed, or have left the company.</summary>
    private void Follow()
    {
        if (Who is null)
            return;
        neighbours = [.. neighbours.Where(static id => ShownUnit.Own(id) is not null)];
        if (ShownUnit.Own(Who.Id) is { } now)
            Show(now);
        else
            Close();
    }
}
