using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Legion;

public sealed class GetLegionStatus : Command
{
    public override object Run(Call call)
    {
        LegionState state = LegionState.Today(call);
        return new GetLegionStatusResult
        {
            error = "", legionData = War.Current(call), isWar = call.Player.IsAtWar(), legionPoint = state.points,
            todayDrillWin = state.drillWins,
        };
    }
}

public sealed class GetWar : Command
{
    public override object Run(Call call) =>
        War.Of(call, War.Current(call) ?? throw new Refusal("error_NoWar")).Describe(call, LegionState.Today(call));
}

public sealed class StartWar(Requests.StartWar asked) : Command
{
    public override object Run(Call call)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        LegionState state = LegionState.Today(call);
        foreach (int number in asked.selectLegion?.Select(static legion => legion.legion) ?? [])
        {
            CorpsOfLegionData? legion = call.Player.Account.corpsOfLegion?.Find(entry => entry.legion == number);
            Refusal.Unless(LegionOrders.CanSetOut(legion, call.Player.CommandersOf(number)), "error_LegionEmpty");
            Refusal.Unless(!legion!.isWar, "error_LegionAtWar");
            legion.isWar = true;
            legion.corpsHP = legion.corps!.ConvertAll(id => Troops.FullHealth(call, id));
        }
        return War.Of(call, mission).Describe(call, state);
    }
}

public sealed class RetreatWar : Command
{
    public override object Run(Call call)
    {
        LegionState.GoHome(call);
        War.Find(call)?.Leave(call.UID);
        return new Requests.Verdict("");
    }
}

public sealed class UpgradeLegionBuilding(Requests.UpgradeLegionBuilding asked) : Command
{
    public override object Run(Call call)
    {
        LegionMissionDataObject mission = War.Current(call) ?? throw new Refusal("error_NoWar");
        War war = War.Of(call, mission);
        LegionBuildingStatus? building = war.buildings.Find(entry => entry.building_id == asked.buildID);
        Refusal.Unless(building != null && asked.amount > 0);
        Refusal.Unless((asked.level ?? building.lv) == building.lv, "error_BuildingGrown");
        war.Report(call, War.Deliver(call, building, asked.amount, call.Player));
        return new Requests.UpgradeLegionBuilding.Answer("", building);
    }
}

public sealed class UseLegionSkip(Requests.UseLegionSkip asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.stageCache != null && call.Own<OpenStage>().kind == BattleKind.Legion, BattleResult.NoStage);
        List<RemainedHP> left = Json.Copy(asked.hpList), predicted = [.. asked.predictHpList];
        foreach (RemainedHP unit in left)
        {
            // There can be several troops of a kind; each takes one of the predictions for it.
            int place = predicted.FindIndex(other => other.UnitID == unit.UnitID && other.Team == unit.Team);
            unit.HP = place < 0 ? 0 : Math.Clamp(predicted[place].HP, 0, Math.Max(0, unit.HP));
            if (place >= 0)
                predicted.RemoveAt(place);
        }
        return new Requests.UseLegionSkip.Answer("", "", left);
    }
}
