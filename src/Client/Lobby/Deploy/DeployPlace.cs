using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>A skill that a unit takes into battle.</summary>
/// <param name="Count">The number of uses in stock; below 0 for unlimited.</param>
public readonly record struct Stock(int Skill, int Count);

/// <summary>
/// A place of the team before a stage: the unit, its supporter, and how long its skills will last. High windows also
/// have room for its values and the names of its skills.
/// </summary>
public sealed class DeployPlace : Widget
{
    /// <summary>A skill with fewer uses is marked as short.</summary>
    private const int EnoughUses = 10;

    private const float Inside = 152, TitleRoom = 30, LowHeight = 268, FullHeight = 452, LineHeight = 25;
    private const float SkillSize = 38, SkillStep = 42, SkillLine = 46, AlertSize = 15;

    private static readonly Property[] Worth = [Property.MaxHP, Property.Attack, Property.Deffence];

    private readonly Widget skills, free;
    private readonly Label title;
    private readonly ValueRow[] values;
    private IReadOnlyList<Stock> stock = [];
    private ShownUnit? who;
    private UnitObject? behind;
    private bool isFull, hasUnit;

    public DeployPlace()
    {
        Children.Add(title = new Label { Name = "place", Style = Lettering.Subheading, Width = Inside, Align = new Vector2(0.5f, 0.5f) });
        Children.Add(Card = new PortraitCard
        {
            Name = "unit", Parts = { new Explains(() => who?.About(behind)) { More = ShowDetails } },
        });
        Children.Add(Supporter = new GoodsFrame
        {
            Name = "supporter", Width = 48, Height = 48,
            Children =
            {
                (free = new Sprite { Name = "free", SpriteName = "icon.PlusThick", Color = Palette.Umber, Width = 19, Height = 19 }),
            },
        });
        values =
        [
            .. Worth.Select(static one => new ValueRow { Width = Inside, Height = LineHeight, Text = Caption.GetUnitProp((int)one) }),
        ];
        Children.Add(values);
        Children.Add(skills = new Widget { Name = "skills", Size = Vector2.Zero });
        Supporter.Hide();
        (Width, Height) = (Inside, LowHeight);
    }

    public PortraitCard Card { get; }

    /// <summary>The unit's supporter, or the empty place behind it.</summary>
    public GoodsFrame Supporter { get; }

    public string Title
    {
        set => title.Text = value;
    }

    /// <summary>The kind of teams to choose from.</summary>
    public TeamKind Teams { get; set; } = TeamKind.Quests;

    /// <param name="unit">The unit as it fights here, perhaps at a lower level than elsewhere.</param>
    /// <param name="look">For the figure of another player: how that player looks.</param>
    public void Show(UnitObject unit, string name, UnitObject? supporter, IReadOnlyList<Stock> takes, AvatarObject? look = null)
    {
        Card.ShowFace(unit.id, look);
        (Card.IsEmpty, Card.UnitName, Card.Level) = (false, name, unit.GetLv());
        (Card.Element, Card.Family, Card.Stars) = (unit.GetElement(), unit.Kind?.GetCluster() ?? 0, unit.Kind?.rare ?? 1);
        Supporter.Show();
        free.SetShown(supporter is null);
        if (supporter is null)
            Supporter.Rarity = 0;
        else
            Supporter.ShowGoods(Goods.Unit(supporter.id));
        (stock, hasUnit) = (takes, true);
        who = ShownUnit.Of(unit.userID, unit.id) is { } shown ? shown with { Teams = Teams, Unit = unit } : null;
        behind = supporter;
        for (int i = 0; i < values.Length && who is not null; i++)
            values[i].Value = Written(who.InBattle(Worth[i], behind));
        ShowSkills();
    }

    public void ShowEmpty(string words)
    {
        (Card.IsEmpty, Card.EmptyText) = (true, words);
        Supporter.Hide();
        (stock, hasUnit, who) = ([], false, null);
        ShowSkills();
    }

    protected override void Arrange()
    {
        // The first calls come while the widget is still being built.
        if (skills is null)
            return;
        bool isHigh = Height >= FullHeight;
        float top = Box.Top - Math.Max(0, Height - (isHigh ? FullHeight : LowHeight)) / 2;
        title.Position = new Vector2(0, top - 13);
        (Card.Width, Card.Height) = isHigh ? (146, 192) : (128, 168);
        float foot = top - TitleRoom - Card.Height;
        Card.Position = new Vector2(0, foot + Card.Height / 2);
        Supporter.Position = new Vector2(Card.Width / 2 - 6, foot + Card.Height * 0.43f);
        for (int i = 0; i < values.Length; i++)
            values[i].Position = new Vector2(0, foot - 22 - i * LineHeight);
        skills.Position = isHigh
            ? new Vector2((SkillSize - Inside) / 2, foot - 22 - values.Length * LineHeight - SkillLine / 2)
            : new Vector2(-SkillStep, foot - 28);
        if (isFull == isHigh)
            return;
        isFull = isHigh;
        ShowSkills();
    }

    /// <summary>Opens the page of the unit, which shows it as its owner has it.</summary>
    private void ShowDetails()
    {
        if (who?.Find(who.Id) is { } owned)
            UnitDetailPage.Open(owned);
    }

    private void ShowSkills()
    {
        foreach (ValueRow value in values)
            value.SetShown(isFull && hasUnit);
        skills.Object.DestroyChildren();
        for (int i = 0; i < stock.Count; i++)
        {
            GoodsFrame card = new() { Name = $"skill {stock[i].Skill}", Width = SkillSize, Height = SkillSize };
            card.ShowGoods(Goods.Skill(stock[i].Skill));
            int skill = stock[i].Skill;
            card.Parts.Add(new Explains(() => GoodsDetails.Of(Goods.Skill(skill))));
            card.Position = isFull ? new Vector2(0, -i * SkillLine) : new Vector2(i * SkillStep, 0);
            skills.Children.Add(card);
            if (isFull)
                AddName(card, stock[i]);
            else if (stock[i].Count >= 0)
                AddCount(card, stock[i], new Vector2(0, -27), Pivot.Center);
        }
    }

    private static void AddName(Widget card, Stock one)
    {
        bool isCounted = one.Count >= 0;
        card.Children.Add(new Label
        {
            Name = "name", Text = Goods.Skill(one.Skill).Name, Style = Lettering.Small,
            Width = Inside - SkillSize - 8, Height = isCounted ? 18 : 44, Wraps = !isCounted, Align = new Vector2(0, 0.5f),
            Pivot = Pivot.Left, Position = new Vector2(SkillSize / 2 + 8, isCounted ? 9 : 0),
        });
        if (isCounted)
            AddCount(card, one, new Vector2(SkillSize / 2 + 8, -10), Pivot.Left);
    }

    /// <summary>Adds the number of uses left, with a warning sign when they are few.</summary>
    private static void AddCount(Widget card, Stock one, Vector2 place, Pivot pivot)
    {
        bool isShort = one.Count < EnoughUses;
        float sign = pivot == Pivot.Left ? AlertSize / 2 : -10;
        if (isShort)
        {
            card.Children.Add(new Sprite
            {
                SpriteName = "icon.AlertCircle", Width = AlertSize, Height = AlertSize, Color = Palette.Coral,
                Position = place + new Vector2(sign, 0),
            });
        }
        card.Children.Add(new Label
        {
            Text = $"{one.Count}", Style = Lettering.Small.In(isShort ? Palette.Brick : Palette.Umber),
            Pivot = pivot, Position = place + new Vector2(!isShort ? 0 : pivot == Pivot.Left ? AlertSize + 3 : 6, 0),
        });
    }
}
