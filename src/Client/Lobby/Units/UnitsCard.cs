using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The details on a unit's card, besides its name and picture.</summary>
[Flags]
public enum UnitSigns
{
    None = 0,

    /// <summary>Whether it is protected from dismissal.</summary>
    Lock = 1,

    /// <summary>Its limit breaks.</summary>
    Limit = 2,

    /// <summary>The goodwill that its dismissal would bring.</summary>
    Worth = 4,
}

/// <summary>The marks that a list puts on a unit's card.</summary>
/// <param name="Duty">The unit's present duty, on a ribbon; "" for none.</param>
/// <param name="IsTicked">Whether it is one of several chosen units.</param>
/// <param name="WhyNot">The reason why it cannot be chosen; "" if it can.</param>
/// <param name="Helps">Whether it is useful for the present task.</param>
/// <param name="Fact">Something about the unit, written on the card; "" for nothing.</param>
public readonly record struct UnitMarks(
    string Duty = "", bool IsChosen = false, bool IsTicked = false, string WhyNot = "", bool Helps = false, string Fact = "");

/// <summary>The card of a unit in lists, in teams and beside choices.</summary>
public class UnitsCard : PortraitCard
{
    private const float SmallCard = 130;

    private readonly Ribbon duty;
    private readonly Sprite tick, tag, helps, locker, factTag;
    private readonly IconLabel worth;
    private readonly LimitMarks limit;
    private readonly Label whyNot, fact;

    public UnitsCard()
    {
        Children.Add(duty = new Ribbon { Name = "duty", Height = 24 });
        Children.Add(limit = new LimitMarks { Name = "limit" });
        Children.Add(tag = new Sprite
        {
            Name = "worth", SpriteName = "badge.level", Height = 21,
            Children =
            {
                (worth = new IconLabel
                {
                    Icon = "FlowerLotus", IconColor = Palette.Coral.Lighter(0.35f), Style = Lettering.Strong.At(14).In(Palette.Paper),
                }),
            },
        });
        Children.Add(factTag = new Sprite
        {
            Name = "fact", SpriteName = "badge.level", Height = 21,
            Children = { (fact = new Label { Style = Lettering.Strong.At(14).In(Palette.Paper), Align = new Vector2(0.5f, 0.5f) }) },
        });
        Children.Add(helps = new Sprite
        {
            Name = "helps", SpriteName = "icon.ArrowUpBoldCircle", Width = 32, Height = 32, Color = Palette.Jade.Lighter(0.3f),
        });
        Children.Add(locker = new Sprite
        {
            Name = "locked", SpriteName = "token.teal.cap", Width = 30, Height = 30,
            Children = { new Sprite { SpriteName = "icon.Lock", Color = Palette.Gleam, Width = 18, Height = 18 } },
        });
        Children.Add(tick = new Sprite
        {
            Name = "tick", SpriteName = "token.gold.cap", Width = 42, Height = 42,
            Children = { new Sprite { SpriteName = "icon.CheckBold", Color = Palette.Rust, Width = 28, Height = 28 } },
        });
        Children.Add(whyNot = new Label
        {
            Name = "why not", Style = Lettering.Small.In(Palette.Paper).Outlined(1.8f), Height = 66, Wraps = true,
            Align = new Vector2(0.5f, 0.5f),
        });
        Mark(default);
        Arrange();
        Parts.Add(new Explains(() => Details is null ? Who?.About() : Details()) { More = ShowDetails });
    }

    /// <summary>The unit shown; null for an empty place.</summary>
    public ShownUnit? Who { get; private set; }

    /// <summary>The explanation of the card, where it is not about the unit.</summary>
    public Func<GoodsDetails?>? Details { get; init; }

    /// <summary>The details to show; set before a unit is shown.</summary>
    public UnitSigns Shows { get; set; }

    public void Show(ShownUnit? who, UnitMarks marks = default)
    {
        Who = who;
        this.Fill(who);
        Name = who?.Tag ?? "nobody";
        Mark(marks);
    }

    public void Show(UnitObject unit, UnitMarks marks = default) => Show(ShownUnit.Of(unit), marks);

    /// <summary>
    /// Opens the unit's page. In scenes without that page, and on windows that would cover it, shows a slip with the details.
    /// </summary>
    private void ShowDetails()
    {
        if (Who is { } who
            && (Object.GetAbove<LobbyPanel>() is not null || !UnitDetailPage.Open(who, Object.GetAbove<CompanyList>()?.Ids)))
            DetailInfoPage.Open(this, who.About(), whilePointedAt: false);
    }

    private void Mark(UnitMarks marks)
    {
        UnitObject? unit = Who?.Unit;
        (duty.Text, whyNot.Text) = (marks.Duty ?? "", marks.WhyNot ?? "");
        Enabled = whyNot.Text.Length == 0;
        duty.SetShown(duty.Text.Length > 0 && duty.Text != whyNot.Text);
        helps.SetShown(marks.Helps && Enabled);
        IsChosen = marks.IsChosen || marks.IsTicked;
        tick.SetShown(marks.IsTicked);
        locker.SetShown(Tells(UnitSigns.Lock) && unit is { locked: true });
        limit.SetShown(Tells(UnitSigns.Limit) && unit is not null);
        limit.Lit = unit?.limit ?? 0;
        fact.Text = marks.Fact ?? "";
        factTag.SetShown(fact.Text != "");
        tag.SetShown(Tells(UnitSigns.Worth) && unit is not null);
        if (!tag.Object.Active)
            return;
        worth.Text = Written(unit!.GetKP());
        tag.Width = worth.Width + 26;
    }

    private bool Tells(UnitSigns sign) => (Shows & sign) != 0;

    protected override void Arrange()
    {
        if (whyNot is null)
            return;
        // On small cards the face begins right below the upper edge.
        duty.Height = Height < SmallCard ? 20 : 24;
        duty.Position = new Vector2(0, Box.Top - (Height < SmallCard ? 11 : 20));
        tick.Position = new Vector2(0, Box.Center.Y + 16);
        tag.Position = factTag.Position = new Vector2(0, Box.Center.Y - 25);
        (factTag.Width, fact.Width) = (Width - 4, Math.Max(1, Width - 20));
        limit.Position = new Vector2(0, Box.Center.Y - 24);
        helps.Position = new Vector2(Box.Right - 18, Box.Center.Y - 26);
        locker.Position = new Vector2(Box.Left + 17, Box.Center.Y + 22);
        whyNot.Position = new Vector2(0, Box.Center.Y + 8);
        whyNot.Width = Math.Max(1, Width - 16);
    }
}
