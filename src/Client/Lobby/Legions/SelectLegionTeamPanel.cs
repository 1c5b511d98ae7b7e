namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Lets the player choose one or several legions, to go to war, to fight a mission, or to be shown.</summary>
public sealed class SelectLegionTeamPanel : LobbyPanel
{
    private const float WindowWidth = 700, WindowHeight = 610, Step = 106;

    private readonly LegionCard[] legionCards = new LegionCard[EditLegionTeamPanel.Legions];
    private Label hintLabel = null!;
    private GoldButton confirm = null!;
    private bool isMultiSelect;
    private Action<List<int>>? confirmCallback;

    public override string URL => "/selectlegionpage/";

    private List<int> Chosen =>
        [.. legionCards.Where(static card => card.IsShown() && card.isSelected).Select(static card => card.corpsOfLegionData!.legion)];

    /// <param name="confirmed">Called with the numbers of the chosen legions, at least one.</param>
    /// <param name="preselected">The number of the legion that is chosen at first, if only one can be.</param>
    public static void Open(
        bool isMultiSelect, string hint, Action<List<int>> confirmed, int preselected, List<CorpsOfLegionData> legions, bool isMaxHP)
    {
        if (UIFrameManager.GetOrAddPage<SelectLegionTeamPanel>() is not { } panel)
            return;
        (panel.isMultiSelect, panel.confirmCallback, panel.hintLabel.Text) = (isMultiSelect, confirmed, Caption.Get(hint));
        panel.Setup([.. legions.OrderBy(static legion => legion.legion)], preselected, isMaxHP);
        UIFrameManager.GoURL(panel.URL);
    }

    public void SelectLegion(LegionCard card)
    {
        ButtonSFX.Switch();
        foreach (LegionCard other in legionCards)
            other.isSelected = other == card ? !isMultiSelect || !card.isSelected : isMultiSelect && other.isSelected;
        confirm.Enabled = Chosen.Count > 0;
    }

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < legionCards.Length; i++)
        {
            LegionCard card = legionCards[i] = new LegionCard { Position = new Vector2(0, 168 - i * Step) };
            card.Clicked = () => SelectLegion(card);
        }
        return new PaperPanel
        {
            Name = "window", Width = WindowWidth, Height = WindowHeight,
            Children =
            {
                (hintLabel = new Label { Name = "hint", Style = Lettering.Heading.At(30), Position = new Vector2(0, WindowHeight / 2 - Corner) }),
                WayOut(WindowWidth, WindowHeight),
                legionCards,
                (confirm = new GoldButton
                {
                    Name = "confirm", Caption = "Legion_choose", Icon = "CheckBold", Width = 360,
                    Position = new Vector2(0, -246),
                    Clicked = Confirm,
                }),
            },
        };
    }

    private void Setup(IReadOnlyList<CorpsOfLegionData> legions, int preselected, bool isMaxHP)
    {
        for (int i = 0; i < legionCards.Length; i++)
        {
            legionCards[i].SetShown(i < legions.Count);
            if (i >= legions.Count)
                continue;
            legionCards[i].Setup(legions[i], isMaxHP);
            legionCards[i].isSelected = !isMultiSelect && legions[i].legion == preselected;
        }
        confirm.Enabled = Chosen.Count > 0;
    }

    private void Confirm()
    {
        ButtonSFX.Ok();
        List<int> legions = Chosen;
        Close();
        confirmCallback?.Invoke(legions);
    }
}
