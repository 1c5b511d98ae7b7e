using Vellmarch.Battle.Rules;
using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>
/// Battles of legions. Drills and missions take points for marches and are fought with rested troops; in the war every troop
/// that still stands has its price, and whoever falls stays down until the legion goes home.
/// </summary>
public sealed class LegionMode : BattleMode
{
    /// <summary>What a drill or a mission takes.</summary>
    private const int PointsOfMarch = 10;

    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        CorpsOfLegionData legion = FindLegion(call, wish.currentLegion ?? 0);
        (open.legionType, open.legion) = (wish.legionType!.Value, wish.currentLegion ?? 0);
        QuestObject? stage = call.Tables.Stage(wish.region, wish.questID);
        Refusal.Unless(stage != null);
        if (open.legionType == LegionMissionType.War)
            open.price = PriceOfAttack(call, wish, stage, legion);
        else
        {
            FindMission(call, wish);
            Refusal.Unless(LegionState.Of(call).points >= PointsOfMarch, Player.NotEnoughPoints);
        }
        open.opponentUID = wish.targetUID ?? "";

        StageCache cache = Make(call, stage, wish.region, 0, []);
        if (open.legionType == LegionMissionType.Drill && LegionState.Of(call).drillWins >= call.Tables.Constant(ConstID.DrillDailyRewardAmount))
            (cache.gold, cache.exp, cache.reward, cache.chest) = (0, 0, [], []);
        return cache;
    }

    public override void Pay(Call call, OpenStage open)
    {
        if (open.legionType != LegionMissionType.War)
            LegionState.Of(call).SpendPoints(PointsOfMarch);
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        LegionState state = LegionState.Of(call);
        if (open.legionType == LegionMissionType.Drill && result.IsWon)
            state.drillWins++;
        if (open.legionType != LegionMissionType.War || War.Current(call) is not { } mission)
            return;
        War war = War.Of(call, mission);
        CorpsOfLegionData legion = FindLegion(call, open.legion);
        CountLosses(call, legion, result.Health);
        // Somebody else may have taken the stronghold meanwhile.
        if (war.Stronghold(stage.questID) is not { } place)
            return;
        if (result.IsWon)
        {
            state.warPoint += stage.warPoint;
            place.breakCount--;
            war.Report(call, new WarReport
            {
                type = place.breakCount > 0 ? WarReportType.Attak : WarReportType.PointBreak, questID = stage.questID,
            });
            war.OpenNext(call.Tables.Stages(mission.areaID));
        }
        War.Station(call, place, legion);
    }

    /// <summary>Adds the commanders of the legion that goes out, and what all legions have built.</summary>
    internal static Backing AddLegion(Call call, Backing player) => player with
    {
        Legion = War.Current(call) is { } mission ? War.Of(call, mission).buildings : [],
        Commanders =
        [
            .. call.Player.CommandersOf(call.Own<OpenStage>().legion).Select(call.Player.Unit).OfType<UnitObject>()
                .Select(unit => (unit.id, (int?)call.Player.LevelOf(unit))),
        ],
    };

    private static CorpsOfLegionData FindLegion(Call call, int number)
    {
        CorpsOfLegionData? legion = call.Player.Account.corpsOfLegion?.Find(entry => entry.legion == number);
        Refusal.Unless(legion?.corps is { Count: > 0 } && call.Player.CommandersOf(number) is [>= 0, ..], "error_LegionEmpty");
        return legion;
    }

    private static void FindMission(Call call, Requests.CreateStage wish)
    {
        LegionMissionDataObject? mission = War.Open(call, wish.legionType!.Value).Find(entry => entry.id == (wish.legionID ?? 0));
        Refusal.Unless(mission != null && mission.areaID == wish.region && mission.questID == wish.questID, StageRules.NotOpen);
        if (wish.legionType == LegionMissionType.Drill)
            Refusal.Unless(call.FindPlayer(wish.targetUID ?? "") != null, "error_NoOpponent");
    }

    private static List<DropItem> PriceOfAttack(Call call, Requests.CreateStage wish, QuestObject stage, CorpsOfLegionData legion)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        Refusal.Unless(mission.areaID == wish.region && legion.isWar && War.Of(call, mission).Stronghold(stage.id) != null, StageRules.NotOpen);
        int cost = 0;
        for (int i = 0; i < legion.corps!.Count; i++)
        {
            if (legion.corpsHP?.ElementAtOrDefault(i) > 0)
                cost += Troops.Row(call, legion.corps[i], Troops.Find(call, legion.corps[i]).level).cost;
        }
        Refusal.Unless(legion.corpsHP?.Exists(static health => health > 0) == true, "error_LegionBeaten");
        List<DropItem> price = [new DropItem { type = Player.Item, value = call.Tables.Constant(ConstID.CorpsCostItemID), amount = cost }];
        if (wish.trapID is { } trapID and >= 0)
        {
            Refusal.Unless(stage.legionTrapList.Holds(trapID));
            LegionTrapDataObject? trap = call.Tables.Rows<LegionTrapDataObject>("LegionTrap.txt").Find(row => row.id == trapID);
            price.AddRange((trap?.costList ?? []).Select(static part => new DropItem { type = part.type, value = part.id, amount = part.amount }));
        }
        call.Player.Need(price);
        return price;
    }

    /// <summary>Writes down who is hurt. Nobody comes back healthier, and whoever is not in the list has fallen.</summary>
    private static void CountLosses(Call call, CorpsOfLegionData legion, List<RemainedHP> hpList)
    {
        List<RemainedHP> left = hpList.FindAll(static unit => unit.Team == Faction.Player);
        if (hpList.Count == 0)
            return;
        for (int i = 0; i < legion.corps!.Count; i++)
        {
            int kind = Troops.Row(call, legion.corps[i], Troops.Find(call, legion.corps[i]).level).unitID;
            int place = left.FindIndex(unit => unit.UnitID == kind);
            legion.corpsHP![i] = place < 0 ? 0 : Math.Clamp(left[place].HP, 0, legion.corpsHP[i]);
            if (place >= 0)
                left.RemoveAt(place);
        }
    }
}
