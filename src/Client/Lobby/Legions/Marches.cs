using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Leads legions into battles, and tells why some of them cannot go.</summary>
public static class Marches
{
    private static UserDataObject? Account => ClientData.instance.userData;

    /// <summary>The reason why a legion cannot fight, for its card; "" if it can.</summary>
    public static string WhyNot(CorpsOfLegionData legion) =>
        legion.isWar ? Caption.Get("Legion_atWar")
        : legion.corps is not { Count: > 0 } ? Caption.Get("Legion_noTroops")
        : LegionOrders.CanSetOut(legion, Account?.GetLegionTeamList(legion.legion)) ? ""
        : Caption.Get("Legion_noLeader");

    /// <summary>The reason why a legion at war cannot attack.</summary>
    public static string WhyNotOn(CorpsOfLegionData legion) =>
        legion.corpsHP?.Exists(static health => health > 0) == true ? "" : Caption.Get("Legion_beaten");

    /// <summary>The troops that would take part in a battle, by the number of their place.</summary>
    /// <param name="isRested">Whether fallen troops take part again.</param>
    public static Dictionary<int, int> Muster(QuestObject stage, CorpsOfLegionData legion, bool isRested) => LegionTroops.Muster(
        legion, isRested, stage.allies?.Count(static slot => slot.id == UnitSlot.Troops) ?? 0, Troops.GetTroopCluster,
        ClientData.GetLegionFormationData(legion.formation));

    /// <summary>The troops of a legion that stand on the field, wherever it fights.</summary>
    /// <param name="isRested">Whether fallen troops take part again.</param>
    public static Dictionary<int, int> Muster(CorpsOfLegionData legion, bool isRested = true) => LegionTroops.Muster(
        legion, isRested, FormationField.Standing, Troops.GetTroopCluster, ClientData.GetLegionFormationData(legion.formation));

    /// <summary>The health of the troops that would take part; the others are reserves.</summary>
    /// <param name="isRested">Whether fallen troops take part again.</param>
    public static int HealthOf(QuestObject stage, CorpsOfLegionData legion, bool isRested) =>
        HealthOf(legion, Muster(stage, legion, isRested), isRested);

    /// <summary>The same wherever the legion fights.</summary>
    public static int HealthOf(CorpsOfLegionData legion, bool isRested = true) => HealthOf(legion, Muster(legion, isRested), isRested);

    private static int HealthOf(CorpsOfLegionData legion, Dictionary<int, int> troops, bool isRested) =>
        troops.Values.Sum(place => isRested
            ? Account?.GetCorpsData(legion.corps![place])?.GetMaxHP() ?? 0
            : legion.corpsHP?.ElementAtOrDefault(place) ?? 0);

    /// <summary>The price of an attack in the war: that of the troops which take part.</summary>
    public static int PriceOf(QuestObject stage, CorpsOfLegionData legion) => CostOf(legion, Muster(stage, legion, isRested: false));

    /// <summary>The price of an attack in the war with a rested legion.</summary>
    public static int PriceOf(CorpsOfLegionData legion) => CostOf(legion, Muster(legion));

    private static int CostOf(CorpsOfLegionData legion, Dictionary<int, int> troops) =>
        troops.Values.Sum(place => Account?.GetCorpsData(legion.corps![place])?.Row?.cost ?? 0);

    /// <summary>Takes a legion into a battle. Afterwards the player returns to the sheet that was left.</summary>
    /// <param name="refused">Called when the server refuses; the player was told the reason.</param>
    public static IEnumerator Go(LegionStage kind, int area, int stage, string tab, Action? refused = null) =>
        StageRoad.Go(new StageVisit(kind, area, stage) { WayBack = LegionPanel.AddressOf(tab) }, refused);
}
