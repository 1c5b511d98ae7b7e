namespace Vellmarch.Client.Lobby.Units;

/// <summary>A place of a team: the unit in front, and its supporter in teams that have them.</summary>
public sealed class TeamPlace : Widget
{
    private const float Way = 0.2f, Arc = 16;

    private static readonly Vector2 Behind = new(62, -20);

    private readonly TeamRules rules;
    private readonly Vector2 rest;
    private readonly UnitsCard front, behind;
    private readonly Ribbon leads;
    private readonly Label number, backs, refusal;
    private readonly UnitFacts facts;

    /// <param name="pressed">Called with the place that was pressed, in front or behind.</param>
    /// <param name="isFree">Whether units can be dragged away.</param>
    public TeamPlace(int place, TeamRules rules, DraggingUnitCard dragged, Action<int> pressed, Func<bool> isFree)
    {
        (Height, Place, this.rules) = (206, place, rules);
        // The supporter is partly visible behind the card in front; without supporters that card stands in the middle.
        rest = new Vector2(rules.HasSupporters ? -24 : 0, 14);
        Children.Add(behind = new UnitsCard
        {
            Width = 66, Height = 86, Position = Behind, Clicked = () => pressed(place + TeamArrangement.Behind),
            Details = () => DefenderStatus.InFight(front!.Who?.Support),
        });
        Children.Add(front = new UnitsCard { Position = rest, Clicked = () => pressed(place) });
        if (!rules.HasSupporters)
            (front.Width, front.Height) = (106, 150);
        front.Children.Add(facts = UnitFacts.On(front));
        foreach ((UnitsCard card, int at) in new[] { (front, place), (behind, place + TeamArrangement.Behind) })
        {
            dragged.TakesFrom(card, () => isFree() ? card.Who : null, at);
            DraggingUnitCard.PutsTo(card, at);
        }
        Children.Add(leads = new Ribbon
        {
            Name = "leads", Caption = place == 0 ? "Team_leads" : "Team_advises", IsGold = true, Height = 24,
            Position = rest with { Y = 96 },
        });
        Children.Add(number = new Label
        {
            Name = "number", Text = Label.TextOf("Team_place")?.Replace("{0}", $"{place + 1}") ?? "", Style = Lettering.Subheading.At(17),
            Position = rest with { Y = -82 },
        });
        Children.Add(backs = new Label
        {
            Name = "backs", Caption = "Duty_backs", Style = Lettering.Small, Width = 66, Align = new Vector2(0.5f, 0.5f),
            Position = Behind with { Y = -82 },
        });
        Children.Add(refusal = new Label
        {
            Name = "refusal", Style = Lettering.Strong.At(15).In(Palette.Paper).Outlined(), Width = 112, Wraps = true,
            Align = new Vector2(0.5f, 0.5f), Position = rest with { Y = 20 },
        });
        refusal.Hide();
    }

    public int Place { get; }

    /// <summary>The details on the card in front.</summary>
    public TeamView View
    {
        get;
        set
        {
            field = value;
            facts.Show(front.Who, value);
        }
    }

    /// <summary>Tells something about a unit, which is written on the card in front; null for nothing.</summary>
    public Func<ShownUnit, string>? Fact { get; set; }

    /// <param name="before">The former positions of units; those that have moved slide from there.</param>
    /// <param name="now">Receives the present positions.</param>
    public void Show(TeamKind kind, TeamArrangement team, Dictionary<int, Vector2> before, Dictionary<int, Vector2> now)
    {
        Show(front, rest, kind, team[Place], before, now);
        Show(behind, Behind, kind, team[Place + TeamArrangement.Behind], before, now);
        if (Fact is not null && front.Who is { } who)
            front.Show(who, new(Fact: Fact(who)));
        (front.Name, behind.Name) = ("front", "behind");
        facts.Show(front.Who, View);
        // The sign of its element would be half hidden behind the card in front.
        behind.Element = -1;
        behind.SetShown(rules.HasSupporters && front.Who is not null);
        backs.SetShown(behind.IsShown());
        leads.SetShown(Place < Math.Max(1, rules.Posts) && front.Who is not null);
    }

    /// <param name="chosen">The place that is selected.</param>
    public void Mark(int chosen)
    {
        (front.IsChosen, behind.IsChosen) = (chosen == Place, chosen == Place + TeamArrangement.Behind);
        number.Color = front.IsChosen ? Palette.Brick : Palette.Umber;
        backs.Color = behind.IsChosen ? Palette.Brick : Palette.Umber;
    }

    /// <summary>Dims the places that cannot take the dragged unit, and shows the reason; "" for a place that can.</summary>
    public void Refuse(string inFront, string backing)
    {
        refusal.SetShown(inFront != "");
        refusal.Text = inFront;
        (front.Brightness, behind.Brightness) = (inFront == "" ? 1 : 0.45f, backing == "" ? 1 : 0.45f);
    }

    private void Show(
        UnitsCard card, Vector2 rest, TeamKind kind, int unit, Dictionary<int, Vector2> before, Dictionary<int, Vector2> now)
    {
        card.Show(ShownUnit.Own(unit) is { } who ? who with { Teams = kind } : null);
        Tween.Stop(card, "way");
        card.Position = rest;
        if (card.Who is null)
            return;
        now[unit] = Position + rest;
        if (!before.TryGetValue(unit, out Vector2 former) || former == now[unit])
            return;
        Vector2 start = former - Position;
        // The first step of the way comes with the next frame.
        card.Position = start;
        Tween.Value(
            card, "way", 0, 1, Way,
            part => card.Position = Vector2.Lerp(start, rest, part) + new Vector2(0, Arc * MathF.Sin(part * MathF.PI)))
            .With(Ease.OutCubic);
    }
}
