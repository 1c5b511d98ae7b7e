using System.Globalization;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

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
        // Whoever is on watch is away as well.
        if (unit.expedition || account.GetHoldingUnits().Contains(unit.id))
            reasons |= UnitCanGoExpeditionResult.UnitInExpedition;
        if (account.IsInAnyTeam(unit.id) != 0)
            reasons |= UnitCanGoExpeditionResult.UnitInAnyTeam;
        if (UserDataObject.IsTeammate(account.legionTeam, unit.id))
            reasons |= UnitCanGoExpeditionResult.UnitInLegionTeam;
        if (unit.vanguard >= 0)
            reasons |= UnitCanGoExpeditionResult.UnitIsDefender;
        return reasons == 0 ? UnitCanGoExpeditionResult.CanGo : reasons;
    }

    private bool CanGo(UnitObject? unit) => UnitCanGoExpedition(unit) == UnitCanGoExpeditionResult.CanGo;

    private bool IsOnlyBound(UnitObject unit) => !CanGo(unit) && (UnitCanGoExpedition(unit) & ~Bound) == 0;

    /// <summary>The reason that weighs most; "" for those who can go, or could be freed for it.</summary>
    private string ReasonOf(UnitObject unit) =>
        !IsOnlyBound(unit) && UnitCanGoExpedition(unit) is var reasons and not UnitCanGoExpeditionResult.CanGo ? Caption.GetUnitCanGoExpeditionHint((int)reasons).Split('\n')[0] : "";

    /// <summary>What the errand asks for, then what would help; as much as finds room.</summary>
    private void ShowLines(List<ExpeditionMember> party)
    {
        List<(string Text, string Gain, Met Met)> told = [];
        if (dataInfo!.levelLowerBound > 1)
            told.Add((Caption.Get("Journey_level", $"{dataInfo.levelLowerBound}"), "", party.Count > 0 ? Met.Yes : Met.Open));
        if (dataInfo.teamCondition is { } condition)
        {
            if (condition.IsAboutNumbers)
                told.Add((Caption.Get($"Journey_{condition.type}_{(condition.summary > 0 ? "sum" : condition.avg > 0 ? "avg" : "each")}",
                    $"{Math.Max(condition.summary, Math.Max(condition.avg, condition.specify))}"), "", condition.IsMetBy(party) ? Met.Yes : Met.No));
            for (int i = 0; i < condition.has?.Length; i++)
                told.Add((Caption.Get("Journey_wants", $"{condition.has[i].amount}", NameOf(condition.type, condition.has[i].id)), "", condition.HasEnough(party, i) ? Met.Yes : Met.No));
        }
        told.AddRange(dataInfo.BonusesFor(party).Select(static bonus => (bonus.Kind == ExpeditionBonusKind.Level
            ? Caption.Get("Journey_average", $"{bonus.ID}") : NameOf(bonus.Kind.ToString().ToLowerInvariant(), bonus.ID), GainOf(bonus), bonus.IsEarned ? Met.Yes : Met.Open)));
        for (int i = 0; i < MostLines; i++)
        {
            lines[i].Object.Active = i < told.Count;
            if (i < told.Count)
                (lines[i].Text, lines[i].Gain, lines[i].Met) = told[i];
        }
    }

    private static string NameOf(string? type, int id) => type switch
    {
        "cluster" or "class" => Caption.GetClusterName(id),
        "element" => Caption.Get($"Element_{id}"),
        "race" => Caption.Get($"race_{id}"),
        "skill" => Caption.Get($"Skill_{id}"),
        _ => Caption.GetUnitName(id),
    };

    private static string GainOf(ExpeditionBonus bonus)
    {
        string success = bonus.Success == 0 ? "" : Caption.Get("Percent", (bonus.Success / 10f).ToString("+0.#;-0.#", CultureInfo.InvariantCulture));
        string time = bonus.Seconds == 0 ? "" : (bonus.Seconds < 0 ? "-" : "+") + ExpeditionPanel.Written(TimeSpan.FromSeconds(Math.Abs(bonus.Seconds)));
        return $"{success}   {time}".Trim();
    }
}
