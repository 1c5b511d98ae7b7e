using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>
/// The camp of the legions, above the map of their war. The buttons at the left open one sheet at a time; a second press closes it.
/// </summary>
public sealed partial class LegionPanel : CloseUpPage
{
    /// <summary>The names of the sheets in the page's address, to which the player returns after a battle.</summary>
    public const string WarTab = "legionWarPanel", MissionTab = "missionPanel", DrillTab = "drillPanel",
        LegionTab = "editLegionTeamPanel";

    private const string Address = "/legionpage/", warTutorialKey = "OpenLegion_war";

    /// <summary>The land behind the camp while there is no war.</summary>
    private const string CampMap = "LongHedge";

    private const float CampDistance = 68, WarDistance = 92;

    /// <summary>The shift of the map, so that it stays visible beside the camp's buttons or the sheet of the war.</summary>
    private static readonly Vector2 CampShift = new(1.2f, 1), WarShift = new(-5.9f, 0.7f);

    private Action wayBack = null!;

    public override string URL => Address;

    public override string positionURL => Address;

    protected override bool CanWait => false;

    protected override string Lesson => "OpenLegion";

    /// <summary>The address that opens the page with one of its sheets.</summary>
    public static string AddressOf(string tab) => Address + tab;

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        base.OnOpen(param);
        UIFrameManager.CloseURL("/topstate/");
        BaseLobbyMode.instance?.Place.IsSeen = false;
        ShowCountry();
        string tab = param.ElementAtOrDefault(2) ?? "";
        // Whoever comes back from a battle of the war sees its map at once, as it was after the battle.
        Open(tab == WarTab && ClientData.Legion is { legionStatus.isWar: true, warStatus: not null } ? legionWarPanel : null);
        StartRoutine("status", GetLegionStatus(tab));
    }

    protected override Action Bookmark()
    {
        if (legionWarPanel.IsShown())
            return static () => UIFrameManager.GoURL(AddressOf(WarTab));
        Widget? sheet = Sheets.Select(static entry => entry.Panel).Append(editCorpsTeamPanel)
            .FirstOrDefault(static panel => panel.IsShown());
        return () =>
        {
            UIFrameManager.GoURL(Address);
            Open(sheet);
        };
    }

    public override void CatchUp() => StartRoutine("status", GetLegionStatus(""));

    public override void OnClose()
    {
        if (isOK)
        {
            BaseLobbyMode.instance?.Place.IsSeen = true;
            UIFrameManager.GoURL("/topstate/");
        }
        Open(null);
        base.OnClose();
    }

    /// <summary>Fetches the status of the legions, then opens a sheet.</summary>
    /// <param name="tab">The name of the sheet; "" for none.</param>
    private IEnumerator GetLegionStatus(string tab)
    {
        Reply<GetLegionStatusResult> reply = new();
        yield return Server.Do(new GetLegionStatus(), reply);
        if (reply.Value is not { } status)
        {
            if (ClientData.Legion.legionStatus is null)
                BaseLobbyMode.GoHomePage();
            yield break;
        }
        ClientData.Legion.legionStatus = status;
        // The legions come home by themselves when a war ends, and a new account has none before its first visit.
        if (ClientData.instance.userData?.corpsOfLegion is not { Count: >= UserDataObject.Legions } legions
            || legions.Exists(static legion => legion.isWar) != status.isWar)
            yield return AccountRefresh.Now(withNotices: false);
        // On a new day the barracks hire again.
        else if (AccountRefresh.IfOld() is { } refresh)
            yield return refresh;
        ShowCountry();
        if (tab == WarTab)
        {
            if (status.isWar)
            {
                yield return EnterWar(null);
            }
            else
            {
                // The war ended while the player was fighting in it.
                Open(null);
                LegionWarPanel.TellEnd();
            }
        }
        else if (Array.Find(Tabs, entry => entry.Name == tab).Panel is { } sheet)
        {
            Open(sheet);
        }
    }

    /// <summary>Closes the open sheet, or leads from the camp home.</summary>
    protected override void GoBack() => wayBack();

    private void ShowCountry() =>
        country.Show(ClientData.Tables.World.Map(ClientData.Legion.War?.mapPrefab ?? CampMap), ClientData.Legion.Area);

    /// <summary>Shows the state of the legions as last fetched.</summary>
    private void RefreshStatus()
    {
        GetLegionStatusResult? status = ClientData.Legion.legionStatus;
        (int war, bool isWar) = (status?.legionData?.id ?? -1, status?.isWar == true);
        (titleLabel.Text, infoLabel.Text) = status is null ? ("", "")
            : war < 0 ? (Caption.Get("Legion_noWar"), Caption.Get("Legion_noWarInfo"))
            : (Caption.GetLegionMissionName(war), Caption.GetLegionMissionInfo(war));
        costLabel.Text = OfMost(status?.legionPoint, ConstDesignTable.ConstID.LegionPointLimit);
        state.SetShown(war >= 0);
        state.Text = Caption.Get(isWar ? "Legion_warRuns" : "Legion_warCalls");
        warButton.Text = Caption.Get(isWar ? "Legion_backToWar" : "Legion_toWar");
        warButton.SetShown(war >= 0);
        drillsWon.Text = OfMost(status?.todayDrillWin, ConstDesignTable.ConstID.DrillDailyRewardAmount);
    }

    /// <summary>Opens a sheet in place of the open one; null shows only the map.</summary>
    private void Open(Widget? sheet)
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
        wayBack = isWar ? LeaveMap
            : sheet == editCorpsTeamPanel ? () => Open(editLegionTeamPanel)
            : sheet is not null ? () => Open(null)
            : BaseLobbyMode.GoHomePage;
        country.ShowMarks(isWar);
        country.Look(isWar ? WarDistance : CampDistance, isWar ? WarShift : CampShift);
    }

    private static bool HasTroops => ClientData.instance.userData?.corpsData?.Exists(static troops => troops.amount > 0) == true;

    private static string OfMost(int? has, ConstDesignTable.ConstID most) => $"{has ?? 0} / {ClientData.GetConstValue(most)}";

    private void Toggle(Widget sheet) => Open(sheet.IsShown() ? null : sheet);

    /// <summary>Opens the sheet for the troops of a legion; without any troops, the one where some can be hired.</summary>
    private void PlaceTroops(int legion)
    {
        if (!HasTroops)
        {
            Notice.Show(Caption.Get("Legion_hireFirst"));
            Open(corpsInfoPanel);
            return;
        }
        Open(editCorpsTeamPanel);
        editCorpsTeamPanel.Setup(legion);
    }

    // ---- The war

    /// <summary>Leads to the war; on the first visit it is only explained.</summary>
    private void SwitchLegionWar()
    {
        if (Teacher.HasLesson(warTutorialKey))
        {
            Teacher.Explain(warTutorialKey, this);
            return;
        }
        if (ClientData.Legion.legionStatus is not { legionData: not null } status || ClientData.instance.userData is not { } account)
            return;
        if (status.isWar)
            StartOnce("war", EnterWar(null));
        else if (account.corpsOfLegion?.Exists(static legion => Marches.WhyNot(legion) == "") == true)
            SelectLegionTeamPanel.Open(new LegionChoice("Legion_SelectBattleLegionHint", account.corpsOfLegion, SendToWar)
            {
                TakesMany = true,
            });
        else
            Message.Ask(
                Caption.Get("Legion_GoBattle"), Caption.Get("Legion_TeamRuleHint"),
                Caption.Get(HasTroops ? "Legion_toLegions" : "Legion_toTroops"), Caption.Get("Cancel"),
                () => Open(HasTroops ? editLegionTeamPanel : corpsInfoPanel), null);
    }

    private void SendToWar(List<int> legions) => StartOnce("war", EnterWar(
        [.. (ClientData.instance.userData?.corpsOfLegion ?? []).Where(legion => legions.Contains(legion.legion))]));

    /// <summary>Opens the map of the war, with its state as of now.</summary>
    /// <param name="legions">The legions to send there; null for a war in which some are already.</param>
    private IEnumerator EnterWar(List<CorpsOfLegionData>? legions)
    {
        StartWarResult? war = null;
        yield return LegionWar.Start(legions, status => war = status, isAwaited: true);
        if (war is null || ClientData.Legion.legionStatus is not { } known)
            yield break;
        if (ClientData.instance.userData?.corpsOfLegion?.Exists(static legion => legion.isWar) != true)
        {
            // The week has ended while the camp was open.
            LegionWarPanel.TellEnd();
            OpenCamp();
            yield break;
        }
        known.isWar = true;
        RefreshStatus();
        ClientData.Legion.warStatus = war;
        Open(legionWarPanel);
    }

    /// <summary>Leads from the map back to the camp. All legions stay where they are.</summary>
    private void LeaveMap()
    {
        legionWarPanel.KeepChoice();
        OpenCamp();
    }

    private void OpenCamp()
    {
        Open(null);
        StartRoutine("status", GetLegionStatus(""));
    }
}
