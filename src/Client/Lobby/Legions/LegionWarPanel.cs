namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The sheet of the war: the chosen stronghold or building, and the legion that marches there.</summary>
public sealed partial class LegionWarPanel : Widget
{
    private readonly MapIconController mapIconController;
    private MapIcon? chosen;

    public LegionWarPanel(MapIconController map)
    {
        mapIconController = map;
        Build();
        map.clickIconCallback = SelectMapIcon;
    }

    public int currentLegion { get; private set; }

    private static int Area => ClientData.Legion.legionStatus?.legionData?.areaID ?? -1;

    private static StartWarResult War => ClientData.Legion.warStatus ?? new StartWarResult();

    /// <summary>Shows the war as last fetched.</summary>
    public void RefreshUI(int legion)
    {
        currentLegion = legion;
        pointLabel.Amount = War.warPoint;
        reportLabel.Text = string.Join('\n', (War.warReportList ?? []).Select(static report => report.content));
        mapIconController.LitRoad(
            [.. (War.questStatusList ?? []).Where(static status => status.breakCount <= 0).Select(static status => status.questID)]);
        foreach (MapIcon icon in mapIconController.Icons)
            Describe(icon);
        march.Show(legion);
        SelectMapIcon(chosen ?? mapIconController.Icons.FirstOrDefault(static icon => icon.IsInBattle) ?? mapIconController.Icons[0]);
    }

    public void SelectMapIcon(MapIcon icon)
    {
        chosen = icon;
        foreach (MapIcon other in mapIconController.Icons)
            other.IsChosen = other == icon;
        stageInfoObject.SetShown(!icon.IsFacility);
        facilityInfoObject.SetShown(icon.IsFacility);
        items.Enabled = icon.IsInBattle;
        if (icon.IsFacility && War.GetLegionBuildingStatus(icon.id) is { } building)
            facilityInfoObject.Show(building);
        else if (QuestObject.GetQuestObject(icon.id, Area) is { } quest)
            stageInfoObject.Show(quest, Area, War.GetQuestStatus(icon.id), currentLegion);
    }

    private static void Describe(MapIcon icon)
    {
        icon.Text = icon.IsFacility ? Caption.GetLegionBuildingName(icon.id) : Caption.GetQuestName(icon.id, Area);
        icon.Badge = icon.IsFacility ? $"{War.GetLegionBuildingStatus(icon.id)?.lv ?? 0}"
            : War.GetQuestStatus(icon.id) is { breakCount: > 0 } front
                ? $"{front.breakCount}/{QuestObject.GetQuestObject(icon.id, Area)?.maxBreakCount}"
            : "";
    }

    /// <summary>Lets the player choose another legion of those at war.</summary>
    private void ChooseLegion() => SelectLegionTeamPanel.Open(
        isMultiSelect: false, "Legion_SelectBattleLegionHint", legions => RefreshUI(legions[0]), currentLegion,
        ClientData.instance.userData?.corpsOfLegion?.FindAll(static legion => legion.isWar) ?? [], isMaxHP: false);
}
