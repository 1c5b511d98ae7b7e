using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

public enum TalentNodeStatus
{
    /// <summary>Locked: an earlier talent is missing, or an alternative was learned instead.</summary>
    Closed,
    Open,
    Marked,
    Learned,
}

/// <summary>A branch of devotion: its points at the top, its tree of talents below.</summary>
public sealed class TalentTree : Widget
{
    private const float WidestNode = 112, NodeStep = 96, FirstNode = 86, RootShare = 0.97f;
    private const float LitScale = 1.18f, LightTime = 0.4f, LightStep = 0.15f;

    private readonly Label title, points;
    private readonly Widget nodes;

    public TalentTree()
    {
        (Width, Height) = (238, 366);
        Children.Add(new Well { Width = 238, Height = 366 });
        Children.Add(title = new Label
        {
            Name = "branch", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left, Position = new Vector2(-106, 156),
        });
        Children.Add(points = new Label
        {
            Name = "points", Style = Lettering.Label, Pivot = Pivot.Right, Align = new Vector2(1, 0.5f), Position = new Vector2(60, 156),
        });
        Children.Add(Thread);
        Children.Add(nodes = new Widget { Name = "talents", Size = Vector2.Zero });
    }

    /// <summary>The item that gives points for this branch.</summary>
    public GoodsIcon Thread { get; } = new() { Name = "thread", Width = 46, Height = 46, Position = new Vector2(89, 154) };

    /// <summary>Called when a talent is pressed.</summary>
    public Action<TalentNode>? Pressed { get; set; }

    /// <summary>Describes a talent.</summary>
    public Func<TalentNode, GoodsDetails>? About { get; init; }

    public void Show(
        DevotionTalentType branch, IEnumerable<TalentNode> roots, int spent, int free, Func<TalentNode, TalentNodeStatus> statusOf)
    {
        title.Text = Caption.GetDevotionTalentTypeName(branch);
        points.Text = Caption.Get("Devotion_points", Written(spent), Written(free));
        nodes.Object.DestroyChildren();
        Hang([.. roots], new Vector2(0, FirstNode), Width * RootShare, isRoot: true, statusOf);
    }

    /// <summary>Animates newly learned talents, from the root on.</summary>
    public void LightUp(List<TalentNode> learned)
    {
        foreach (TalentNodeCard card in nodes.Object.GetAllBelow<TalentNodeCard>())
        {
            int turn = learned.IndexOf(card.Node);
            if (turn < 0)
                continue;
            card.Scale = LitScale;
            card.ScaleTo(1, LightTime).With(Ease.OutCubic, turn * LightStep);
        }
    }

    /// <summary>Places a row of talents and all below it. Each talent shares its width among its followers.</summary>
    private void Hang(List<TalentNode> row, Vector2 middle, float room, bool isRoot, Func<TalentNode, TalentNodeStatus> statusOf)
    {
        for (int i = 0; i < row.Count; i++)
        {
            TalentNode node = row[i];
            float share = room / row.Count;
            Vector2 place = middle + new Vector2((i + 0.5f) * share - room / 2, 0);
            TalentNodeStatus status = statusOf(node);
            if (!isRoot)
                nodes.Children.Add(LineFrom(middle + new Vector2(0, NodeStep), place, status));
            Hang(node.child, place - new Vector2(0, NodeStep), share, isRoot: false, statusOf);
            nodes.Children.Add(new TalentNodeCard(node, status, Math.Min(WidestNode, share - 5))
            {
                Position = place, TakesBack = true, Clicked = () => Pressed?.Invoke(node),
                Parts = { new Explains(() => About?.Invoke(node)) },
            });
        }
    }

    private static Sprite LineFrom(Vector2 above, Vector2 below, TalentNodeStatus status)
    {
        Vector2 way = above - below;
        return new Sprite
        {
            Name = "line", SpriteName = Engine.Interface.Drawing.SpriteAtlas.Plain, Width = status >= TalentNodeStatus.Marked ? 6 : 3,
            Height = way.Length(), Color = status >= TalentNodeStatus.Marked ? Palette.Marigold : Palette.Wheat,
            Position = (above + below) / 2, Turn = Angles.Degrees(MathF.Atan2(-way.X, way.Y)),
        };
    }
}

/// <summary>A talent: its effect and its price, or a sign for its state.</summary>
public sealed class TalentNodeCard : Slip
{
    public TalentNodeCard(TalentNode node, TalentNodeStatus status, float width)
    {
        (Name, Width, Height) = ($"talent {node.devotionTalentType} {node.abilityType} {node.id}", width, 70);
        (IsChosen, Enabled, DisabledColor) =
            (status == TalentNodeStatus.Marked, status != TalentNodeStatus.Closed, new Engine.Color(0.87f, 0.83f, 0.75f));
        Node = node;
        string words = string.Join(
            '\n',
            (node.BuffAdd ?? []).Select(static buff => Caption.GetBuffName(buff)).Prepend(GainOf(node, "UnitPropShort_"))
                .Where(static line => line != ""));
        (string icon, string note) = status switch
        {
            TalentNodeStatus.Learned => ("CheckBold", Caption.Get("Devotion_learned")),
            TalentNodeStatus.Closed => ("Lock", Written(node.talentCost)),
            TalentNodeStatus.Marked => ("StarFourPoints", Written(node.talentCost)),
            _ => ("StarFourPointsOutline", Written(node.talentCost)),
        };
        // The stroke of a marked card lies at its left end.
        float stroke = status == TalentNodeStatus.Marked ? 10 : 0;
        // In narrow cards the value stands below its name, which shrinks rather than being broken.
        bool isNarrow = width < 80, isStacked = isNarrow && node.BuffAdd is null or [];
        Children.Add(new Label
        {
            Name = "words", Style = Lettering.Small.At(isNarrow ? 12.5f : 14).In(Palette.Ink) with { LineHeight = 1.15f },
            Text = isStacked ? words.Replace(' ', '\n') : words, Width = width - 4 - stroke, Height = 41, Wraps = !isStacked,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(stroke / 2, 12),
        });
        Children.Add(new IconLabel
        {
            Name = "cost", Icon = icon, Text = note,
            Style = Lettering.Small.In(status == TalentNodeStatus.Learned ? Palette.Pine : Palette.Umber), IconSize = 16,
            Position = new Vector2(0, -20),
        });
    }

    public TalentNode Node { get; }

    /// <summary>The bonus to a value, such as "Attack +15"; "" for talents that only give a buff.</summary>
    /// <param name="names">The prefix of the captions for the values.</param>
    public static string GainOf(TalentNode node, string names) =>
        node.abilityAdd == 0 ? ""
            : $"{Caption.Get($"{names}{(int)node.abilityType}")} {node.abilityAdd:+0;-0}";
}
