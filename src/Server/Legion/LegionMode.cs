using Vellmarch.Battle;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>
/// Battles of legions. Drills and missions cost march points and are fought with rested troops; in the war all troops that take part have a
/// price, and fallen ones stay down until the legion returns home.
/// </summary>
public sealed class LegionMode : BattleMode
{
    private const int NoTrap = -1;

    /// <summary>The exchanges that every attack of the war costs, however early it was left.</summary>
    private const int LeastExchanges = 2;

    public override bool CountsDefeats(OpenStage open) => open.legionType == LegionMissionType.War;

    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        CorpsOfLegionData legion = FindLegion(call, wish.currentLegion ?? 0);
        (open.legionType, open.legion, open.opponentUID) = (wish.legionType!.Value, legion.legion, wish.targetUID ?? "");
        QuestObject? stage = call.Tables.Stage(wish.region, wish.questID);
        Refusal.Unless(stage != null);
        War? war = null;
        if (open.legionType == LegionMissionType.War)
        {
            war = FindWar(call, wish, legion);
        }
        else
        {
            Refusal.Unless(!legion.isWar, "error_LegionAtWar");
            LegionMissionDataObject mission = FindMission(call, wish);
            if (open.legionType == LegionMissionType.Drill)
                stage = Drills.LayOut(call, mission, open.opponentUID);
            LegionState.Today(call).CheckPoints(LegionOrders.PointsOfMarch);
        }
        Dictionary<int, int> troops = LegionLayout.Muster(call, stage, legion, rested: war is null);
        Refusal.Unless(troops.Count > 0, "error_LegionBeaten");
        int trap = war is null ? NoTrap : wish.trapID ?? NoTrap;
        if (war is not null)
            open.price = PriceOfAttack(call, stage, legion, troops.Values, trap);

        StageCache cache = Make(call, stage, wish.region, 0, []);
        if (war is null)
            cache.warPoint = 0;
        if (open.legionType == LegionMissionType.Drill
            && LegionState.Today(call).drillWins >= call.Tables.Constant(ConstID.DrillDailyRewardAmount))
            TakeRewards(cache);
        LegionLayout.Write(call, cache, stage, legion, troops, war, trap);
        return cache;
    }

    /// <summary>
    /// In the war, all troops count as fallen until the end of the battle is reported, so that leaving a battle saves none.
    /// </summary>
    public override void Pay(Call call, OpenStage open)
    {
        if (open.legionType != LegionMissionType.War)
            LegionState.Today(call).SpendPoints(LegionOrders.PointsOfMarch);
        else
            CountLosses(call, call.Player.Account.stageCache!, open, static _ => 0);
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        LegionState state = LegionState.Today(call);
        if (open.legionType == LegionMissionType.Drill && result.IsWon && open.IsOf(EndTimeType.NextDay, call.Player))
        {
            state.drillWins++;
            if (state.opponents.ContainsKey(open.opponentUID))
                state.opponents[open.opponentUID] = true;
        }
        // The war in which the battle began may have ended meanwhile. Battles that a former version has opened do not know their week.
        if (open.legionType != LegionMissionType.War || (open.week != 0 && open.week != call.Player.Week)
            || War.Current(call) is not { } mission)
            return;
        if (result.Seen is { } battle)
        {
            for (int i = battle.stageCommands.Count(IsExchange); i < LeastExchanges && !battle.IsOver; i++)
                battle.Do(new StageCommand { type = StageCommand.CommandType.Exchange });
            CountLosses(call, stage, open, soldier =>
                battle.GetUnitFromUniqueBattleFeildID(soldier.UniqueBattleFieldID, includeDead: false, includeSupporter: false)?.HP ?? 0);
        }
        else if (result.IsWon || !BattleResult.HasOurRules(call))
        {
            // Keeps all troops as they were, since the losses are unknown.
            CountLosses(call, stage, open, static soldier => soldier.HP);
        }
        if (result.IsWon)
            state.warPoint += stage.warPoint;
        War? war = War.Find(call);
        // Another player may have taken the stronghold meanwhile.
        if (war?.Stronghold(stage.questID) is not { } place)
            return;
        if (result.IsWon)
        {
            place.breakCount--;
            war.Report(call, new WarReport
            {
                type = place.breakCount > 0 ? WarReportType.Attak : WarReportType.PointBreak, questID = stage.questID,
            });
            List<QuestObject> stages = call.Tables.Stages(mission.areaID);
            war.OpenNext(stages);
            if (war.FindWon().Count == stages.Count)
                war.Report(call, new WarReport { type = WarReportType.PointWin, questID = stage.questID });
        }
        if (FindAtWar(call, open.legion) is { } legion)
            War.Station(call, place, legion);
    }

    private static bool IsExchange(StageCommand order) => order.type == StageCommand.CommandType.Exchange;

    /// <summary>
    /// Stores the health of the troops that took part. A legion that was called home meanwhile is unaffected; it may also have set out
    /// again with fewer troops.
    /// </summary>
    private static void CountLosses(Call call, StageCache stage, OpenStage open, Func<UnitSaveData, int> health)
    {
        if (FindAtWar(call, open.legion) is not { corpsHP: { } all } || stage.setup is null)
            return;
        foreach ((int place, UnitSaveData soldier) in LegionLayout.TroopsIn(Packed.Read<StageSettingData>(stage.setup)))
        {
            if (place < all.Count)
                all[place] = health(soldier);
        }
    }

    private static CorpsOfLegionData? FindAtWar(Call call, int number) =>
        call.Player.Account.GetCorpsOfLegion(number) is { isWar: true } legion ? legion : null;

    private static CorpsOfLegionData FindLegion(Call call, int number)
    {
        CorpsOfLegionData? legion = call.Player.Account.GetCorpsOfLegion(number);
        Refusal.Unless(LegionOrders.CanSetOut(legion, call.Player.CommandersOf(number)), "error_LegionEmpty");
        return legion!;
    }

    private static LegionMissionDataObject FindMission(Call call, Requests.CreateStage wish)
    {
        LegionMissionDataObject? mission = wish.legionType == LegionMissionType.Drill
            ? Drills.Against(call, wish.targetUID ?? "")
            : War.Open(call, wish.legionType!.Value).Find(entry => entry.id == (wish.legionID ?? 0));
        Refusal.Unless(mission != null && mission.areaID == wish.region && mission.questID == wish.questID, StageRules.NotOpen);
        return mission;
    }

    /// <summary>The war, if the legion can attack the stronghold.</summary>
    private static War FindWar(Call call, Requests.CreateStage wish, CorpsOfLegionData legion)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        Refusal.Unless(mission.areaID == wish.region, StageRules.NotOpen);
        // A new week may have begun while the player looked at the map. Then all legions are at home.
        LegionState.Today(call);
        Refusal.Unless(legion.isWar, "error_LegionAtHome");
        War war = War.Of(call, mission);
        war.NeedStronghold(wish.questID);
        return war;
    }

    private static List<DropItem> PriceOfAttack(Call call, QuestObject stage, CorpsOfLegionData legion, IEnumerable<int> troops, int trapID)
    {
        int cost = troops.Sum(place => Troops.Row(call, legion.corps![place], Troops.Find(call, legion.corps[place]).level).cost);
        List<DropItem> price =
        [
            new DropItem { type = Goods.Item(0).Word, value = call.Tables.Constant(ConstID.CorpsCostItemID), amount = cost },
        ];
        if (trapID >= 0)
        {
            Refusal.Unless(stage.legionTrapList.Holds(trapID));
            LegionTrapDataObject? trap = call.Tables.Find<LegionTrapDataObject>(trapID);
            price.AddRange((trap?.costList ?? []).Select(static part =>
                new DropItem { type = part.type, value = part.id, amount = part.amount }));
        }
        call.Player.Need(price);
        return price;
    }
}
