namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Offers a trap before the march: one of those that the place allows, or none.</summary>
public sealed class LegionTrapPanel : LobbyPanel
{
    private const float WindowWidth = 780, WindowHeight = 500, CardStep = 240;
    private const int MostTraps = 3, None = -1, Usual = 100;

    private readonly LegionTrapCard[] legionTrapCards = new LegionTrapCard[MostTraps];
    private Label where = null!;
    private GoldButton go = null!;
    private int selectedID = None;
    private int marchCost;
    private Action<int>? confirmCallback;

    public override string URL => "/legiontrappage/";

    /// <param name="marchCost">The number of Drum Skins for the march itself, which have to be left.</param>
    /// <param name="confirmed">Called with the chosen trap; -1 for none.</param>
    public static void Open(QuestObject quest, int area, int marchCost, Action<int> confirmed)
    {
        if (UIFrameManager.GetOrAddPage<LegionTrapPanel>() is not { } panel)
            return;
        (panel.confirmCallback, panel.marchCost) = (confirmed, marchCost);
        panel.Setup(quest, area);
        UIFrameManager.GoURL(panel.URL);
    }

    /// <summary>Chooses a trap; a second press removes it.</summary>
    public void SelectTrapCardCallback(LegionTrapCard card) => Choose(card.TrapID == selectedID ? None : card.TrapID);

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < MostTraps; i++)
        {
            LegionTrapCard card = legionTrapCards[i] = new LegionTrapCard { TakesBack = true };
            card.Clicked = () => SelectTrapCardCallback(card);
        }
        return new PaperPanel
        {
            Name = "window", Width = WindowWidth, Height = WindowHeight,
            Children =
            {
                new Label
                {
                    Caption = "LegionTrap_title", Style = Lettering.Heading.At(30), Position = new Vector2(0, WindowHeight / 2 - Corner),
                },
                (where = new Label { Name = "where", Style = Lettering.Body, Position = new Vector2(0, 168) }),
                new StockCounter(LegionPanel.CostItem)
                {
                    Name = "drum skins", Width = 126, Position = new Vector2(94 - WindowWidth / 2, WindowHeight / 2 - Corner),
                },
                WayOut(WindowWidth, WindowHeight),
                legionTrapCards,
                (go = new GoldButton
                {
                    Name = "go", Icon = "SwordCross", Width = 470, Position = new Vector2(0, -188), Clicked = Confirm,
                }),
            },
        };
    }

    private void Setup(QuestObject quest, int area)
    {
        where.Text = Caption.Get("LegionTrap_where", Caption.GetQuestName(quest.id, area));
        (int ID, int Ratio)[] traps =
        [
            .. (quest.legionTrapList ?? []).Select((id, i) => (id, i < quest.legionTrapRatio?.Length ? quest.legionTrapRatio[i] : Usual))
                .Where(static trap => ClientData.GetLegionTrapData(trap.id) is not null).Take(MostTraps),
        ];
        legionTrapCards.Fill(traps, (card, trap, i) =>
        {
            card.Position = new Vector2((i - (traps.Length - 1) / 2f) * CardStep, 14);
            card.Setup(trap.ID, trap.Ratio, marchCost);
        });
        Choose(None);
    }

    private void Choose(int trap)
    {
        selectedID = trap;
        foreach (LegionTrapCard card in legionTrapCards)
            card.IsChosen = trap >= 0 && card.TrapID == trap;
        go.Text = trap < 0 ? Caption.Get("LegionTrap_none") : Caption.Get("LegionTrap_with", Caption.GetLegionTrapName(trap));
    }

    private void Confirm()
    {
        Close();
        confirmCallback?.Invoke(selectedID);
    }
}
