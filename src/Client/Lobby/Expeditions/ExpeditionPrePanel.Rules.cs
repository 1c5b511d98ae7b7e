using System.Globalization;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Expeditions;

public sealed partial class ExpeditionPrePanel
{
    public UnitCanGoExpeditionResult UnitCanGoExpedition(UnitObject? unit)
    {
        if (unit is null || ClientData.instance.userData is not { } account)
            return UnitCanGoExpeditionResult.UnitObjectIsNotExist;
        UnitCanGoExpeditionResult reasons = 0;
        if (unit.GetLv() < dataInfo?.levelLowerBound)
            reasons |= UnitCanGoExpeditionResult.LevelIsNotEnough;
        if (dataInfo?.teamCondition?.UnitIsMatchCondition(unit) == false)
            reasons |= UnitCanGoExpeditionResult.UnitConditionFailed;
        Duty duties = account.DutiesOf(unit.id);
        // Units that hold a stage are away as well.
        if ((duties & (Duty.Away | Duty.Holds)) != 0)
            reasons |= UnitCanGoExpeditionResult.UnitInExpedition;
        if (duties.HasFlag(Duty.InTeam))
            reasons |= UnitCanGoExpeditionResult.UnitInAnyTeam;
        if (duties.HasFlag(Duty.Commands))
            reasons |= duties.HasFlag(Duty.AtWar)
                ? UnitCanGoExpeditionResult.UnitInLegionWar : UnitCanGoExpeditionResult.UnitInLegionTeam;
        if (duties.HasFlag(Duty.Supports))
            reasons |= UnitCanGoExpeditionResult.UnitIsDefender;
        return reasons == 0 ? UnitCanGoExpeditionResult.CanGo : reasons;
    }

    private bool CanGo(UnitObject? unit) => UnitCanGoExpedition(unit) == UnitCanGoExpeditionResult.CanGo;

    /// <summary>Whether the unit could go if it left its team, its legion, or the unit that it supports.</summary>
    private bool IsOnlyBound(UnitObject unit) => !CanGo(unit) && (UnitCanGoExpedition(unit) & ~Bound) == 0;

    /// <summary>The main reason why the unit cannot go; "" for units that can go, or that could be freed for it.</summary>
    private string ReasonOf(UnitObject unit) =>
        CanGo(unit) || IsOnlyBound(unit) ? "" : Caption.GetUnitCanGoExpeditionHint((int)UnitCanGoExpedition(unit)).Split('\n')[0];

    /// <summary>Some of the player's units, in the order in which the automatic choice takes them.</summary>
    private List<UnitObject> GetSortedUnits(Func<UnitObject, bool> which) =>
    [
        .. (ClientData.instance.userData?.units ?? []).Where(which).Select(unit => (Unit: unit, Worth: CalculateUnitSortValue(unit)))
            .OrderByDescending(static one => one.Worth.Success).ThenBy(static one => one.Worth.Seconds)
            .ThenByDescending(static one => one.Worth.IsBonusUnit).ThenByDescending(static one => one.Worth.Matches)
            .ThenBy(static one => one.Unit.id).Select(static one => one.Unit),
    ];

    /// <summary>The bonuses that a unit alone would bring.</summary>
    private (int Success, int Seconds, bool IsBonusUnit, int Matches) CalculateUnitSortValue(UnitObject unit)
    {
        List<ExpeditionBonus> earned = EarnedBy(unit);
        bool isBonusUnit = earned.Exists(static bonus => bonus.Kind == ExpeditionBonusKind.Unit);
        return (earned.Sum(static bonus => bonus.Success), earned.Sum(static bonus => bonus.Seconds), isBonusUnit, earned.Count);
    }

    private List<ExpeditionBonus> EarnedBy(UnitObject unit) =>
        unit.AsMember() is { } member ? dataInfo!.BonusesFor([member]).FindAll(static bonus => bonus.IsEarned) : [];

    /// <summary>Whether the unit meets a requirement that the party does not meet yet.</summary>
    private bool IsStillNeeded(UnitObject unit) => dataInfo!.teamCondition is { has: { } wanted } condition && unit.AsMember() is { } member
        && wanted.Where((_, place) => !condition.IsMatchHasIdx(soldierUnitID, place)).Any(one => condition.Matches(member, one.id));

    /// <summary>Whether the party with these units would keep a limit of stars or levels.</summary>
    private bool FitIn(params IEnumerable<int> units) =>
        dataInfo!.teamCondition is not { IsAboutNumbers: true } condition || condition.IsMatchCondition([.. soldierUnitID, .. units]);

    /// <summary>Whether the party with this unit could still get full within such a limit.</summary>
    private bool LeavesRoom(UnitObject unit, List<UnitObject> free)
    {
        bool isAboutLevels = dataInfo!.teamCondition?.type == "level";
        IEnumerable<int> lowest = free.Where(one => one != unit && !soldierUnitID.Contains(one.id))
            .OrderBy(one => isAboutLevels ? one.GetLv() : one.Kind?.rare).Select(static one => one.id);
        return FitIn([unit.id, .. lowest.Take(dataInfo.partyNumReq - soldierUnitID.Count - 1)]);
    }

    /// <summary>Whether anybody has nothing else to do, fit for this errand or not.</summary>
    private bool IsAnybodyFree => ClientData.instance.userData?.units?.Exists(unit => (UnitCanGoExpedition(unit) & Busy) == 0) == true;

    /// <summary>Whether the unit meets a requirement or brings a bonus. Almost all units have the level, so that does not count.</summary>
    private bool Helps(UnitObject unit)
    {
        bool isAskedFor = dataInfo!.teamCondition is { has: { } wanted } condition && unit.AsMember() is { } member
            && wanted.Any(one => condition.Matches(member, one.id));
        return isAskedFor || EarnedBy(unit).Exists(static bonus => bonus is { IsGood: true, Kind: not ExpeditionBonusKind.Level });
    }

    /// <summary>
    /// The errand's requirements, its costs besides money, its possible bonuses, and the chances of what the party may find besides.
    /// </summary>
    private List<ErrandFact> GetFacts(ExpeditionInfoObject errand, List<ExpeditionMember> party)
    {
        List<ErrandFact> facts = [];
        if (isFull)
            facts.Add(new(Caption.Get("Journey_full"), "", Met.No));
        if (errand.levelLowerBound > 1)
            Ask(Caption.Get("Journey_level", $"{errand.levelLowerBound}"), party.Count > 0 ? Met.Yes : Met.Open);
        if (errand.teamCondition is { IsAboutNumbers: true } limit)
            Ask(LimitOf(limit), Judge(limit.IsMetBy(party)));
        else if (errand.teamCondition is { has: { } wanted } condition)
        {
            facts.AddRange(wanted.Select((one, place) => Describe(
                condition.type, one.id, one.amount, Caption.Get("Journey_needed"), Judge(condition.HasEnough(party, place)))));
        }
        if (errand.levelLowerBound <= 1 && errand.teamCondition is null)
            facts.Add(new(Caption.Get("Journey_anybody"), "", Met.Yes));
        foreach (Goods cost in costs.Where(static cost => !IsMoney(cost)))
            facts.Add(new(
                cost.Name, Caption.Get("Need_amount", $"{cost.Held}", $"{cost.Amount}"), cost.IsHeld ? Met.Yes : Met.No, Goods: cost));
        foreach (ExpeditionBonus bonus in errand.BonusesFor(party).Where(static bonus => bonus.ID >= 0))
        {
            Met met = !bonus.IsEarned ? Met.Open : bonus.IsGood ? Met.Yes : Met.No;
            facts.Add(Describe(bonus.Kind.ToString().ToLowerInvariant(), bonus.ID, 1, GainOf(bonus), met));
        }
        for (int reward = 0; reward < errand.rewardType?.Length; reward++)
        {
            if (errand.IsCertain(reward))
                continue;
            Goods find = errand.RewardAt(reward);
            facts.Add(new(Caption.Get("Journey_find", find.InWords), Percent(errand.ChanceOf(reward, party)), Met.Open, Goods: find));
        }
        return facts;

        void Ask(string text, Met met) => facts.Add(new(text, Caption.Get("Journey_needed"), met));

        // Nobody has failed while nobody is chosen.
        Met Judge(bool isMet) => isMet ? Met.Yes : party.Count > 0 ? Met.No : Met.Open;
    }

    private static string LimitOf(TeamCondition limit) => Caption.Get(
        $"Journey_{limit.type}_{(limit.avg > 0 ? "avg" : limit.specify > 0 ? limit.mustEqual ? "equal" : "each" : "sum")}",
        $"{(limit.avg > 0 ? limit.avg : limit.specify > 0 ? limit.specify : limit.summary)}");

    /// <summary>Describes a requirement. Units and skills have their picture, and units their title, since some share a name.</summary>
    private static ErrandFact Describe(string? kind, int id, int amount, string gain, Met met)
    {
        string times = amount > 1 ? Caption.Get("Journey_times", $"{amount}") : "";
        return kind switch
        {
            "level" => new(Caption.Get("Journey_average", $"{id}"), gain, met),
            "cluster" or "class" => new(Caption.Get("Journey_cluster", Caption.GetClusterName(id)) + times, gain, met, $"class.{id}"),
            "element" => new(Caption.Get("Journey_element", Caption.Get($"Element_{id}")) + times, gain, met, $"element.{id}"),
            "race" => new(Caption.Get("Journey_race", Caption.GetRace(id)) + times, gain, met),
            "skill" => new(Caption.Get("Journey_skill", Caption.Get($"Skill_{id}")), gain, met, Goods: Goods.Skill(id)),
            _ => new(Caption.Get("Journey_unit", Caption.GetUnitName(id), Caption.GetUnitTitle(id)), gain, met, Goods: Goods.Unit(id)),
        };
    }

    private static string GainOf(ExpeditionBonus bonus)
    {
        string percent = (bonus.Success / 10f).ToString("+0.#;-0.#", CultureInfo.InvariantCulture);
        string success = bonus.Success == 0 ? "" : Caption.Get("Percent", percent);
        string sign = bonus.Seconds < 0 ? "-" : "+";
        string time = bonus.Seconds == 0 ? "" : sign + MiscUtilities.FormatTimeSpanStr(TimeSpan.FromSeconds(Math.Abs(bonus.Seconds)));
        return $"{success}   {time}".Trim();
    }

    private static string Percent(double share) => Caption.Get("Percent", share.ToString("0.##", CultureInfo.InvariantCulture));

    private static bool IsMoney(Goods cost) => cost.Kind is GoodsKind.Gold or GoodsKind.Gem or GoodsKind.Karma;
}
