using System.Globalization;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Expeditions;

/// <summary>Commands about journeys. Refusals are replies with the reason in words.</summary>
public abstract class ExpeditionCommand : Command
{
    protected static ExpeditionInfoObject? Row(Call call, int id) => call.Tables.Find<ExpeditionInfoObject>(id);
}

public sealed class GetExpeditionStatus : ExpeditionCommand
{
    public override object Run(Call call) => new Requests.GetExpeditionStatus.Answer("", Journeys.Of(call).away.ToDictionary(
        static journey => journey.id.ToString(CultureInfo.InvariantCulture),
        static journey => new Requests.GetExpeditionStatus.Status(journey.completeTime, journey.units)));
}

public sealed class GoExpedition(Requests.GoExpedition asked) : ExpeditionCommand
{
    public override object Run(Call call)
    {
        Journeys journeys = Journeys.Of(call);
        ExpeditionInfoObject? row = Row(call, asked.ID);
        Refusal.Unless(row?.IsInTime(call.Now.Date) == true, "error_NoExpedition");
        Refusal.Unless(!journeys.away.Exists(journey => journey.id == row.ID), "error_ExpeditionRunning");
        int most = call.Tables.Constants.GetConstValue(ConstID.ExpeditionMax);
        Refusal.Unless(most < 0 || journeys.away.Count < most, "error_ExpeditionMax");
        Refusal.Unless(asked.units.Count > 0 && asked.units.Count <= row.partyNumReq
            && asked.units.Distinct().Count() == asked.units.Count, "error_BadTeam");

        List<UnitObject> units = asked.units.ConvertAll(call.Player.OwnUnit);
        foreach (UnitObject unit in units)
        {
            Refusal.Unless(
                asked.released?.Contains(unit.id) == true || call.Player.Account.DutiesOf(unit.id) == Duty.None, "error_UnitIsBusy");
            // Also out of the companies of a guild that the player has left, which are no duty.
            Release(call.Player, unit);
        }
        PvPStanding.Measure(call, call.Player);
        List<ExpeditionMember> party =
            [.. units.Select(unit => call.Player.Account.MemberOf(unit, call.Tables.World)).OfType<ExpeditionMember>()];
        Refusal.Unless(party.TrueForAll(member => member.Level >= row.levelLowerBound), "error_ExpeditionCondition");
        Refusal.Unless(row.teamCondition is not { } condition
            || (party.TrueForAll(condition.Admits) && condition.IsMetBy(party)), "error_ExpeditionCondition");

        for (int i = 0; i < row.costType?.Length; i++)
            call.Player.Take(Goods.Of(row.costType[i], row.costID?.ElementAtOrDefault(i) ?? 0, row.costNum?.ElementAtOrDefault(i) ?? 0));
        units.ForEach(static unit => unit.expedition = true);
        journeys.away.Add(new Journeys.Journey
        {
            id = row.ID, units = asked.units, startedAt = call.Now.Date, completeTime = call.Now.Date.AddSeconds(row.SecondsFor(party)),
            successRate = row.SuccessRateFor(party), greatRate = row.GreatRateFor(party),
        });
        return new Requests.Verdict("");
    }

    /// <summary>Takes a unit out of all companies and legions, and from behind those whom it supports.</summary>
    private static void Release(Player player, UnitObject unit)
    {
        player.NeedFree(unit, Duty.Away | Duty.AtWar | Duty.Holds | Duty.Alone);
        foreach (TeamStore kind in (TeamStore[])[.. TeamStore.AtHome, TeamStore.Legion])
            kind.Leave(player.Account, unit.id, isBehindToo: true);
        player.ForgetFormations();
    }
}

public sealed class GetExpeditionResult(Requests.GetExpeditionResult asked) : ExpeditionCommand
{
    private const int Remembered = 30, Sure = 1000;

    public override object Run(Call call)
    {
        Journeys journeys = Journeys.Of(call);
        Journeys.Journey? journey = journeys.away.Find(one => one.id == asked.ID);
        Refusal.Unless(journey != null, "error_NoExpedition");
        bool isOffered = Row(call, asked.ID)?.IsInTime(call.Now.Date) == true;
        Refusal.Unless(!isOffered || journey.completeTime <= call.Now.Date, "error_ExpeditionRunning");
        journeys.away.Remove(journey);
        foreach (int id in journey.units)
            call.Player.Unit(id)?.expedition = false;

        double chance = journey.successRate * journey.Done(call.Now.Date);
        Requests.ExpeditionOutcome outcome = Chance.Below(10_000) >= chance * 100 ? Requests.ExpeditionOutcome.failed
            : Chance.Below(Sure) < journey.greatRate ? Requests.ExpeditionOutcome.successPrefect : Requests.ExpeditionOutcome.success;
        List<DropItem> brought = outcome == Requests.ExpeditionOutcome.failed ? [] : Roll(Row(call, asked.ID), outcome);
        call.Player.Give(brought);
        journeys.past.Add(new Requests.GetExpeditionHistory.Past(call.UID, journey.id, journey.startedAt, brought));
        journeys.past.RemoveRange(0, Math.Max(0, journeys.past.Count - Remembered));
        return new Requests.GetExpeditionResult.Answer("", outcome, brought);
    }

    /// <param name="row">Null when the place has gone from the tables since the departure: there is nothing to bring then.</param>
    private static List<DropItem> Roll(ExpeditionInfoObject? row, Requests.ExpeditionOutcome outcome)
    {
        List<DropItem> found = [];
        for (int i = 0; i < row?.rewardType?.Length; i++)
        {
            bool isMeant = !row.IsForGreatSuccess(i) || outcome == Requests.ExpeditionOutcome.successPrefect;
            if (isMeant && Chance.Below(Sure) < row.rewardProb!.ElementAtOrDefault(i))
                found.Add(new DropItem
                {
                    type = row.rewardType[i], value = row.rewardID!.ElementAtOrDefault(i), amount = row.rewardNum!.ElementAtOrDefault(i),
                });
        }
        return found;
    }
}

public sealed class GetExpeditionHistory : ExpeditionCommand
{
    public override object Run(Call call) => new Requests.GetExpeditionHistory.Answer("", Journeys.Of(call).past);
}
