using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Web;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The sheet of the war: the chosen stronghold or building, and the legion that marches there.</summary>
public sealed partial class LegionWarPanel : Widget
{
    /// <summary>The flags that keep the player's choice while the game is closed.</summary>
    private const string AreaFlag = "LegionWarAreaID", StageFlag = "LegionWarStageID", LegionFlag = "LegionWarLegionTeam";

    /// <summary>Seconds between looks at what the other players do.</summary>
    private const float NewsEvery = 10;

    private const float SpiritEvery = 1;

    /// <summary>The amount of materials that is offered at first.</summary>
    private const int Handful = 10;

    private readonly MapIconController mapIconController;
    private MapIcon? chosen;
    private int currentLegion = -1;

    public LegionWarPanel(MapIconController map)
    {
        mapIconController = map;
        Build();
        map.clickIconCallback = icon =>
        {
            ButtonSFX.Select();
            SelectMapIcon(icon);
        };
    }

    /// <summary>Called when the war is over for the player.</summary>
    public required Action Left { get; init; }

    private static int Area => ClientData.Legion.Area;

    private static StartWarResult War => ClientData.Legion.warStatus ?? new StartWarResult();

    private static UserDataObject? Account => ClientData.instance.userData;

    private CorpsOfLegionData? Marching => Account?.GetCorpsOfLegion(currentLegion);

    private QuestObject? Stronghold => chosen is { IsFacility: false } ? QuestObject.GetQuestObject(chosen.id, Area) : null;

    /// <summary>Keeps the chosen place and legion for the next visit.</summary>
    public void KeepChoice()
    {
        ClientFlag.Set(AreaFlag, Area);
        if (chosen is { IsFacility: false })
            ClientFlag.Set(StageFlag, chosen.id);
        ClientFlag.Set(LegionFlag, currentLegion);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Whoever comes back from a stronghold that has fallen goes on to the next one.
        if (chosen is { IsInBattle: true } && War.GetQuestStatus(chosen.id) is not { breakCount: > 0 })
            chosen = null;
        StartRoutine("news", FollowWar());
        StartRoutine("spirit", FollowSpirit());
    }

    /// <summary>Keeps the Spirit at the chosen stronghold current, since it fades by itself.</summary>
    private IEnumerator FollowSpirit()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SpiritEvery);
            if (chosen is { IsFacility: false })
                stageInfoObject.ShowSpirit(chosen.id);
        }
    }

    /// <summary>Asks for the state of the war as long as the map is open, since all players take part.</summary>
    private IEnumerator FollowWar()
    {
        while (true)
        {
            yield return Wait.RealSeconds(NewsEvery);
            yield return LookAgain();
        }
    }

    private IEnumerator LookAgain()
    {
        yield return LegionWar.FetchStatus();
        if (ClientData.Legion.legionStatus is { isWar: true })
        {
            yield return LegionWar.FetchWar();
            yield break;
        }
        TellEnd();
        Left();
    }

    /// <summary>Tells that the week is over, and that all legions have come home.</summary>
    internal static void TellEnd() => Message.Tell(Caption.Get("LegionWar_overTitle"), Caption.Get("LegionWar_over"));

    private static void OpenInformation() => WebViewPage.OpenActivityDetail(Caption.Get("LegionWar_InformationURL"));

    /// <summary>Shows the war as last fetched.</summary>
    private void RefreshUI()
    {
        if (ClientData.Legion.warStatus is null || mapIconController.Icons.Count == 0)
            return;
        pointLabel.Amount = War.warPoint;
        reports.InPlace(() => reports.Records = [.. War.ReportLines()]);
        mapIconController.LitRoad(
            [.. (War.questStatusList ?? []).Where(static status => status.breakCount <= 0).Select(static status => status.questID)]);
        foreach (MapIcon icon in mapIconController.Icons)
        {
            // The first strongholds can be attacked as well, though no road leads there.
            icon.IsInBattle = !icon.IsFacility && War.GetQuestStatus(icon.id) is { breakCount: > 0 };
            Describe(icon);
        }
        RefreshLegionTeam();
        SelectMapIcon(chosen is not null && mapIconController.Icons.Contains(chosen) ? chosen : FirstChoice());
    }

    /// <summary>Uses the legion of the last visit, or else the first one at war.</summary>
    private void RefreshLegionTeam()
    {
        if (currentLegion < 0)
            currentLegion = ClientFlag.Get(LegionFlag);
        if (Marching?.isWar != true)
            currentLegion = Account?.corpsOfLegion?.Find(static legion => legion.isWar)?.legion ?? currentLegion;
        march.Show(currentLegion);
    }

    /// <summary>The stronghold of the last visit while it still stands, or else the first one that can be attacked.</summary>
    private MapIcon FirstChoice() =>
        (ClientFlag.Get(AreaFlag) == Area && mapIconController.GetMapIcon(ClientFlag.Get(StageFlag)) is { IsInBattle: true } last
            ? last : null)
        ?? mapIconController.Icons.FirstOrDefault(static icon => icon.IsInBattle) ?? mapIconController.Icons[0];

    private void SelectMapIcon(MapIcon icon)
    {
        chosen = icon;
        foreach (MapIcon other in mapIconController.Icons)
            other.IsChosen = other == icon;
        items.Enabled = icon.IsInBattle;
        LegionBuildingStatus? building = icon.IsFacility ? War.GetLegionBuildingStatus(icon.id) : null;
        facilityInfoObject.SetShown(building is not null);
        if (building is not null)
            facilityInfoObject.Show(building, icon.Sign);
        stageInfoObject.SetShown(Stronghold is not null);
        if (Stronghold is { } quest)
            stageInfoObject.Show(quest, Area, War.GetQuestStatus(icon.id), Marching);
    }

    private static void Describe(MapIcon icon)
    {
        icon.Text = icon.IsFacility ? Caption.GetLegionBuildingName(icon.id) : Caption.GetQuestName(icon.id, Area);
        icon.Badge = icon.IsFacility ? $"{War.GetLegionBuildingStatus(icon.id)?.lv ?? 0}"
            : War.GetQuestStatus(icon.id) is { breakCount: > 0 } front
                ? $"{front.breakCount}/{QuestObject.GetQuestObject(icon.id, Area)?.maxBreakCount}"
            : "";
    }

    // ---- Keys

    /// <summary>Lets the player choose another legion of those at war.</summary>
    private void ChooseLegion() => SelectLegionTeamPanel.Open(new LegionChoice(
        "Legion_SelectLegionHint", (Account?.corpsOfLegion ?? []).Where(static legion => legion.isWar), legions =>
        {
            currentLegion = legions[0];
            RefreshUI();
        })
    {
        Preselected = currentLegion, IsMaxHP = false, WhyNot = Marches.WhyNotOn, Stage = Stronghold,
        PriceOf = Stronghold is { } quest ? legion => Marches.PriceOf(quest, legion) : null,
    });

    /// <summary>Attacks the chosen stronghold, with a trap if the place allows any.</summary>
    private void GoBattle()
    {
        if (Stronghold is not { } quest || Marching is not { } legion
            || !TroopWork.CanPay(Goods.Item(LegionPanel.CostItem, Marches.PriceOf(quest, legion))))
            return;
        KeepChoice();
        if (quest.legionTrapList?.Any(static trap => ClientData.GetLegionTrapData(trap) is not null) == true)
            LegionTrapPanel.Open(quest, Area, Marches.PriceOf(quest, legion), Go);
        else
            Go(trap: -1);

        void Go(int trap) => StartOnce("march", Marches.Go(
            new LegionStage(LegionMissionType.War, legion.legion, ClientData.Legion.War!.id, trap: trap), Area, quest.id,
            LegionPanel.WarTab,
            () => StartRoutine("look again", LookAgain())));
    }

    private void OpenBattleField()
    {
        if (Stronghold is not { } quest || Marching is not { } legion || UIFrameManager.GetOrAddPage<QuestInfoPage>() is not { } page)
            return;
        Dictionary<int, int> troops = Marches.Muster(quest, legion, isRested: false);
        int[] places = new int[troops.Count > 0 ? troops.Keys.Max() + 1 : 0];
        Array.Fill(places, TeamArrangement.Nobody);
        foreach ((int place, int index) in troops)
            places[place] = Account?.GetCorpsData(legion.corps![index])?.Row?.unitID ?? TeamArrangement.Nobody;
        page.Setup(Area, [quest], 0, places, null);
        UIFrameManager.GoURL(page.URL);
    }

    /// <summary>Asks how much of the material the player wants to bring, at most what is missing.</summary>
    private void OpenUpgradeBuilding()
    {
        if (chosen is not { IsFacility: true } || War.GetLegionBuildingStatus(chosen.id) is not { } status
            || ClientData.GetLegionBuildingData(status.building_id, status.lv) is not { } row)
            return;
        int missing = row.Material1_num - status.resourceAmount, owned = ClientData.instance.GetItemNum(row.Material1);
        if (!TroopWork.CanPay(Goods.Item(row.Material1)))
            return;
        Message.AskAmount(
            Caption.Get("LegionWar_BuildingUpgrade_Title"),
            Caption.Get("LegionWar_BuildingUpgrade_Msg", Goods.Item(row.Material1).Name, Written(owned)),
            Math.Min(missing, owned), amount => StartOnce("bring", Bring(status, amount)), first: Handful,
            isPaid: true);
    }

    private IEnumerator Bring(LegionBuildingStatus before, int amount)
    {
        int level = before.lv;
        Reply<UpgradeLegionBuilding.Answer> reply = new();
        yield return Orders.Run(
            new UpgradeLegionBuilding { UID = Account?.UID, buildID = before.building_id, amount = amount, level = level }, reply);
        if (reply.Value?.buildingStatus is { } now)
        {
            War.UpdateLegionBuildingStatus(now);
            RefreshUI();
            ButtonSFX.Ok();
            facilityInfoObject.Cheer(now.lv > level);
            Notice.Show(Caption.Get(
                now.lv > level ? "LegionWar_built" : "LegionWar_brought", Caption.GetLegionBuildingName(now.building_id), $"{now.lv}"));
        }
        // Also after a refusal: others may have brought the rest meanwhile.
        yield return LegionWar.FetchWar();
    }

    /// <summary>Calls all legions home, after a question.</summary>
    private void Exit() => Message.Ask(
        Caption.Get("LegionWar_Exit"), Caption.Get("LegionWar_Exit_Hint"), () => LegionWar.Order(new RetreatWar(), () =>
        {
            currentLegion = -1;
            ClientData.Legion.legionStatus?.isWar = false;
            Left();
        }));
}
