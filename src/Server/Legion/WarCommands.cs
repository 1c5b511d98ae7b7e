using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Legion;

public sealed class GetLegionStatus : Query
{
    public override object Run(Call call)
    {
        LegionState state = LegionState.Of(call);
        return new GetLegionStatusResult
        {
            error = "", legionData = War.Current(call), isWar = state.isWar, legionPoint = state.points, todayDrillWin = state.drillWins,
        };
    }
}

/// <summary>Sends legions to war. Without any it only tells how the war stands.</summary>
public sealed class StartWar : Command
{
    public List<CorpsOfLegionData>? selectLegion;

    public override object Refused(string word, string text) => new StartWarResult { error = text };

    public override object Run(Call call)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        LegionState state = LegionState.Of(call);
        foreach (int number in selectLegion?.Select(static legion => legion.legion) ?? [])
        {
            CorpsOfLegionData? legion = call.Player.Account.corpsOfLegion?.Find(entry => entry.legion == number);
            Refusal.Unless(legion?.corps is { Count: > 0 }, "error_LegionEmpty");
            legion.isWar = state.isWar = true;
            legion.corpsHP = legion.corps.ConvertAll(id => CommitCorpsOfLegion.FullHealth(call, id));
        }
        return War.Of(call, mission).Describe(state);
    }
}

/// <summary>Calls all legions home.</summary>
public sealed class RetreatWar : Command
{
    public override object Refused(string word, string text) => new Verdict(text);

    public override object Run(Call call)
    {
        LegionState.Of(call).isWar = false;
        call.Player.Account.corpsOfLegion?.ForEach(static legion => legion.isWar = false);
        return new Verdict("");
    }
}

/// <summary>Gives materials for a facility. A level that has all of them is built.</summary>
public sealed class UpgradeLegionBuilding : Command
{
    public required int buildID;
    public required int amount;

    public sealed record Answer(string error, LegionBuildingStatus? buildingStatus);

    public override object Refused(string word, string text) => new Answer(text, null);

    public override object Run(Call call)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        War war = War.Of(call, mission);
        LegionBuildingStatus? building = war.buildings.Find(entry => entry.building_id == buildID);
        Refusal.Unless(building != null && amount > 0);
        LegionBuildingDataObject next = call.Server.Tables.Get<List<LegionBuildingDataObject>>("LegionBuilding.txt")
            .Find(row => row.building_id == buildID && row.lv == building.lv + 1) ?? throw new Refusal("error_BuildingLevelMax");
        (string type, int id, int needed) = next.GetMaterials().FirstOrDefault((Player.Item, 0, 0));
        int given = Math.Min(amount, needed - building.resourceAmount);
        call.Player.Take(type, id, given);
        building.resourceAmount += given;
        if (building.resourceAmount >= needed)
            (building.lv, building.id, building.resourceAmount) = (next.lv, next.id, 0);
        war.Report(call, new WarReport { type = WarReportType.UpgradeBuilding, building_id = buildID, itemID = id, itemAmount = given });
        return new Answer("", building);
    }
}

/// <summary>Ends a battle that the client has worked out to its end: nobody is healed, and nobody falls below nothing.</summary>
public sealed class UseLegionSkip : Command
{
    public required List<RemainedHP> hpList;
    public required List<RemainedHP> predictHpList;

    public sealed record Answer(string error_, List<RemainedHP> hpList);

    public override object Refused(string word, string text) => new Answer(text, []);

    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.stageCache != null && LegionState.Of(call).isWar, "error_NoStage");
        List<RemainedHP> left = Json.Copy(hpList);
        Dictionary<(int, Faction), Queue<int>> predicted = [];
        foreach (RemainedHP unit in predictHpList)
        {
            if (!predicted.TryGetValue((unit.UnitID, unit.Team), out Queue<int>? same))
                predicted[(unit.UnitID, unit.Team)] = same = [];
            same.Enqueue(unit.HP);
        }
        foreach (RemainedHP unit in left)
            unit.HP = predicted.TryGetValue((unit.UnitID, unit.Team), out Queue<int>? same) && same.TryDequeue(out int hp) ? Math.Clamp(hp, 0, Math.Max(0, unit.HP)) : 0;
        return new Answer("", left);
    }
}
