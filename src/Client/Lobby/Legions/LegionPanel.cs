namespace Vellmarch.Client.Lobby.Legions;

/// <summary>
/// The camp of the legions, above the map of their war. The buttons at the left open one sheet at a time; a second press closes it.
/// </summary>
public sealed partial class LegionPanel : CloseUpPage
{
    private const float CampDistance = 68, WarDistance = 88;

    /// <summary>The shift of the map, so that it stays visible beside the camp's buttons or the sheet of the war.</summary>
    private static readonly Vector2 CampShift = new(1.2f, 1), WarShift = new(-5.4f, 0.7f);

    public override string URL => "/legionpage/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        RefreshStatus();
    }

    /// <summary>Shows the state of the legions as last fetched.</summary>
    public void RefreshStatus()
    {
        GetLegionStatusResult? status = ClientData.Legion.legionStatus;
        (int war, bool isWar) = (status?.legionData?.id ?? -1, status?.isWar == true);
        (titleLabel.Text, infoLabel.Text) = (Caption.GetLegionMissionName(war), Caption.GetLegionMissionInfo(war));
        costLabel.Text = OfMost(status?.legionPoint, ConstDesignTable.ConstID.LegionPointLimit);
        state.Text = Caption.Get(isWar ? "Legion_warRuns" : "Legion_warCalls");
        warButton.Text = Caption.Get(isWar ? "Legion_backToWar" : "Legion_toWar");
        warButton.Enabled = war >= 0;
        drillsWon.Text = OfMost(status?.todayDrillWin, ConstDesignTable.ConstID.DrillDailyRewardAmount);
        // Legions cannot be changed until the war is over.
        editLegionTeamButton.Enabled = corpsInfoButton.Enabled = !isWar;
    }

    /// <summary>Opens a sheet in place of the open one; null shows only the map.</summary>
    public void Open(Widget? sheet)
    {
        bool isWar = sheet == legionWarPanel;
        foreach ((Widget panel, RoundButton key) in Sheets)
        {
            panel.SetShown(panel == sheet);
            // The troops' sheet belongs to the legion's sheet, so that button stays lit.
            key.Enamel = panel == (sheet == editCorpsTeamPanel ? editLegionTeamPanel : sheet) ? Enamel.Gold : Enamel.Teal;
        }
        editCorpsTeamPanel.SetShown(sheet == editCorpsTeamPanel);
        legionWarPanel.SetShown(isWar);
        poster.SetShown(sheet is null);
        stock.SetShown(!isWar);
        keys.SetShown(!isWar);
        Head.Title = isWar ? titleLabel.Text : Caption.Get("Legion_title");
        Head.Back = isWar ? () => Open(null) : Close;
        country.ShowMarks(isWar);
        country.Look(isWar ? WarDistance : CampDistance, isWar ? WarShift : CampShift);
    }

    private static string OfMost(int? has, ConstDesignTable.ConstID most) => $"{has ?? 0} / {ClientData.GetConstValue(most)}";

    private void Toggle(Widget sheet)
    {
        ButtonSFX.Open();
        Open(sheet.IsShown() ? null : sheet);
    }

    private void PlaceTroops(int legion)
    {
        Open(editCorpsTeamPanel);
        editCorpsTeamPanel.Setup(legion);
    }
}
