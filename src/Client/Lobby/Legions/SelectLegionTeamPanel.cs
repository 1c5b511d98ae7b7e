namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A choice of legions.</summary>
/// <param name="Hint">The caption of the question.</param>
/// <param name="Legions">The legions to choose from.</param>
/// <param name="Confirmed">Called with the numbers of the chosen legions, at least one.</param>
public sealed record LegionChoice(string Hint, IEnumerable<CorpsOfLegionData> Legions, Action<List<int>> Confirmed)
{
    public bool TakesMany { get; init; }

    /// <summary>The number of the legion that is chosen at first, if only one can be.</summary>
    public int Preselected { get; init; }

    /// <summary>Whether the troops are shown with full health, as they are when they set out.</summary>
    public bool IsMaxHP { get; init; } = true;

    /// <summary>The stage of the fight, which may have fewer places than a legion has troops; null while it is not known.</summary>
    public QuestObject? Stage { get; init; }

    /// <summary>Returns what a march of a legion costs; null where it costs nothing.</summary>
    public Func<CorpsOfLegionData, int>? PriceOf { get; init; }

    /// <summary>Returns why a legion cannot be chosen; "" if it can.</summary>
    public Func<CorpsOfLegionData, string> WhyNot { get; init; } = Marches.WhyNot;

    public int HealthOf(CorpsOfLegionData legion) => Stage is not null ? Marches.HealthOf(Stage, legion, IsMaxHP)
        : Marches.HealthOf(legion, IsMaxHP);
}

/// <summary>Lets the player choose one or several legions, to go to war or to fight.</summary>
public sealed class SelectLegionTeamPanel : LobbyPanel
{
    private const float WindowWidth = 700, Step = 106, HeadRoom = 84, FootRoom = 102;

    private readonly LegionCard[] legionCards = new LegionCard[UserDataObject.Legions];
    private PaperPanel window = null!;
    private Button wayOut = null!;
    private Label hintLabel = null!;
    private GoldButton confirm = null!;
    private LegionChoice? choice;

    public override string URL => "/selectlegionpage/";

    private List<int> Chosen =>
        [.. legionCards.Where(static card => card.Object.Active && card.isSelected).Select(static card => card.corpsOfLegionData!.legion)];

    public static void Open(LegionChoice choice)
    {
        if (UIFrameManager.GetOrAddPage<SelectLegionTeamPanel>() is not { } panel)
            return;
        panel.Setup(choice);
        UIFrameManager.GoURL(panel.URL);
    }

    public void SelectLegion(LegionCard card)
    {
        bool takesMany = choice?.TakesMany == true;
        foreach (LegionCard other in legionCards)
            other.isSelected = other == card ? !takesMany || !card.isSelected : takesMany && other.isSelected;
        confirm.Enabled = Chosen.Count > 0;
    }

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < legionCards.Length; i++)
        {
            LegionCard card = legionCards[i] = new LegionCard { TakesBack = true };
            card.Clicked = () => SelectLegion(card);
        }
        return window = new PaperPanel
        {
            Name = "window", Width = WindowWidth,
            Children =
            {
                (hintLabel = new Label { Name = "hint", Style = Lettering.Heading.At(30) }), (wayOut = WayOut(WindowWidth, 0)), legionCards,
                (confirm = new GoldButton
                {
                    Name = "confirm", Caption = "Legion_choose", Icon = "CheckBold", Width = 360, Clicked = Confirm,
                }),
            },
        };
    }

    /// <summary>Makes the window as high as its cards need.</summary>
    private void Fit(int cards)
    {
        window.Height = HeadRoom + cards * Step + FootRoom;
        float top = window.Height / 2;
        hintLabel.Position = new Vector2(0, top - Corner);
        wayOut.Position = wayOut.Position with { Y = top - Corner };
        confirm.Position = new Vector2(0, 59 - top);
        for (int i = 0; i < cards; i++)
            legionCards[i].Position = new Vector2(0, top - HeadRoom - (i + 0.5f) * Step);
    }

    private void Setup(LegionChoice offered)
    {
        choice = offered;
        hintLabel.Text = Caption.Get(offered.Hint);
        CorpsOfLegionData[] legions = [.. offered.Legions.OrderBy(static legion => legion.legion)];
        Fit(legions.Length);
        // The one that is meant at first may be at war for a week. Then it is the next that can go.
        int first = legions.OrderByDescending(legion => legion.legion == offered.Preselected)
            .FirstOrDefault(legion => offered.WhyNot(legion) == "")?.legion ?? offered.Preselected;
        legionCards.Fill(legions, (card, legion) =>
        {
            card.Setup(legion, offered.IsMaxHP, offered.WhyNot(legion), offered.HealthOf(legion), offered.PriceOf?.Invoke(legion));
            card.isSelected = !offered.TakesMany && legion.legion == first && card.Enabled;
        });
        confirm.Enabled = Chosen.Count > 0;
    }

    private void Confirm()
    {
        List<int> legions = Chosen;
        Close();
        choice?.Confirmed(legions);
    }
}
