using System.Collections;
using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>Somebody who could be sent out.</summary>
/// <param name="Place">The place in the party, from 1 on; 0 for those who stay.</param>
/// <param name="WhyNot">Why the unit cannot go; "" for those who can.</param>
/// <param name="Helps">The unit brings a bonus on this errand.</param>
/// <param name="IsBound">The unit belongs to a company, which it would have to leave.</param>
public sealed record Candidate(UnitObject Unit, int Place = 0, string WhyNot = "", bool Helps = false, bool IsBound = false);

/// <summary>Chooses who runs an errand. Whatever changes the odds can be read beside the party while it is put together.</summary>
public sealed partial class ExpeditionPrePanel : CloseUpPage
{
    private const char Separator = '|';
    private const string Kind = "units";

    /// <summary>What companions can be freed from.</summary>
    private const UnitCanGoExpeditionResult Bound = UnitCanGoExpeditionResult.UnitInAnyTeam | UnitCanGoExpeditionResult.UnitIsDefender;

    /// <summary>Who goes, in the order of their choice.</summary>
    private readonly List<int> soldierUnitID = [];
    private ExpeditionInfoObject? dataInfo;
    private Action? sent;

    public override string URL => "/expeditionprepare/";

    private string Flag => $"GoExpeditionUnits_{dataInfo?.ID}";

    /// <param name="sent">Is called when a party has left.</param>
    public void Open(ExpeditionInfoObject row, Action sent)
    {
        (dataInfo, this.sent) = (row, sent);
        Head.Title = Caption.Get(row.name);
        soldierUnitID.Clear();
        // Whoever went the last time is likely to go again.
        soldierUnitID.AddRange(ClientFlag.GetStr(Flag).Split(Separator).Select(static text => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? id : -1)
            .Where(id => id >= 0 && CanGo(ClientData.instance.GetUnit(id))).Take(row.partyNumReq));
        UIFrameManager.GoURL(URL);
        Refresh();
    }

    public override void OnClose()
    {
        Remember();
        base.OnClose();
    }

    private void Remember() => ClientFlag.SetStr(Flag, string.Join(Separator, soldierUnitID));

    private void PressSoldier(Candidate candidate)
    {
        if (!soldierUnitID.Remove(candidate.Unit.id) && soldierUnitID.Count < dataInfo?.partyNumReq)
            Choose(candidate.Unit);
        Refresh();
    }

    /// <summary>Whoever only belongs to a company can leave it for the errand.</summary>
    private void Choose(UnitObject unit)
    {
        if (CanGo(unit))
            soldierUnitID.Add(unit.id);
        else if (IsOnlyBound(unit))
            Companions.Free(unit, () =>
            {
                Choose(unit);
                Refresh();
            });
    }

    /// <summary>Takes those who bring most, and among these the first ones met.</summary>
    private void ChooseForMe()
    {
        soldierUnitID.Clear();
        soldierUnitID.AddRange((ClientData.instance.userData?.units ?? []).Where(CanGo).Select(unit => (unit.id, Worth: WorthOf(unit)))
            .OrderByDescending(static one => one.Worth.Success).ThenByDescending(static one => one.Worth.Matches).ThenBy(static one => one.id)
            .Select(static one => one.id).Take(dataInfo!.partyNumReq));
        Refresh();
    }

    private (int Success, int Matches) WorthOf(UnitObject unit)
    {
        List<ExpeditionBonus> earned = unit.AsMember() is { } member ? dataInfo!.BonusesFor([member]).FindAll(static bonus => bonus.IsEarned) : [];
        return (earned.Sum(static bonus => bonus.Success), earned.Count);
    }

    private void Refresh()
    {
        if (dataInfo is null)
            return;
        List<ExpeditionMember> party = Session.Data.Expeditions.PartyOf(soldierUnitID);
        ListUnits(dataInfo);
        ShowPlaces(dataInfo.partyNumReq);
        for (int i = 0; i < MostSoldiers; i++)
        {
            UnitObject? unit = i < soldierUnitID.Count ? ClientData.instance.GetUnit(soldierUnitID[i]) : null;
            soldiers[i].IsEmpty = unit is null;
            if (unit is null)
                continue;
            GoodsPictures.ShowFace(soldiers[i], unit.id);
            (soldiers[i].Element, soldiers[i].Stars, soldiers[i].Level) = (unit.GetElement(), unit.Kind?.rare ?? 1, unit.GetLv());
        }
        emptySoldierLabel.Text = "";
        ShowLines(party);
        double success = dataInfo.SuccessRateFor(party);
        successRateLabel.Text = Caption.Get("Percent", success.ToString("0.##", CultureInfo.InvariantCulture));
        successRate.Value = (float)(success / 100);
        expeditionTimeLabel.Text = ExpeditionPanel.Written(TimeSpan.FromSeconds(dataInfo.SecondsFor(party)));
        CommonlyObject? cost = dataInfo.costType is [var type, ..] ? new(type, dataInfo.costID?[0] ?? 0, dataInfo.costNum?[0] ?? 0) : null;
        go.Price = cost;
        go.Enabled = party.Count > 0 && dataInfo.teamCondition?.IsMetBy(party) != false && (cost is null || Purse.AmountOf(cost) >= cost.amount);
    }

    /// <summary>Those who can go stand first, and of these whoever helps; within that the player's order holds.</summary>
    private void ListUnits(ExpeditionInfoObject errand)
    {
        if (sortingKey == "")
            sortingKey = "Level";
        (List<FilterComponent> hidden, List<FilterComponent> shown) = (filterComponent, reverseFilterComponent);
        units.Head.ShowOrder(PageSettings.CaptionOfSortKey(Kind, sortingKey), listOrderIsAscending);
        units.Head.Filter.Enamel = hidden.Count > 0 ? Enamel.Gold : Enamel.Teal;
        units.Records =
        [
            .. CompanyList.OrderOn(this, UnitSortType.PVE).Select(ClientData.instance.GetUnit).OfType<UnitObject>()
                .Where(unit => unit.Kind is { } kind && FilterUtility.NeedShowFilter(hidden, shown, kind, unit, errand))
                .Select(unit => new Candidate(unit, soldierUnitID.IndexOf(unit.id) + 1, ReasonOf(unit), errand.UnitIsMatchBonus(unit), IsOnlyBound(unit)))
                .OrderBy(static one => one.WhyNot != "").ThenBy(static one => one.IsBound).ThenByDescending(static one => one.Helps),
        ];
    }

    private void ChooseOrder()
    {
        ButtonSFX.Open();
        UISortingPage.Open(this, Kind, Refresh);
    }

    private void ChooseFilter()
    {
        ButtonSFX.Open();
        FilterPanel.Open(
            filterComponent, (hidden, shown) =>
            {
                (filterComponent, reverseFilterComponent) = (hidden, shown);
                Refresh();
            },
            [FilterUtility.TypeUnit.TypeUnit_Expedition, .. FilterUtility.UsualTypes]);
    }

    private void Go() => StartOnce("go", Send());

    private IEnumerator Send()
    {
        yield return TeamCommits.Settle();
        Reply<Verdict> reply = new();
        yield return Server.Do(new GoExpedition { ID = dataInfo!.ID, units = [.. soldierUnitID] }, reply);
        yield return BaseLobbyMode.instance?.UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: true, getNotice: true);
        if (!reply.IsGood)
        {
            Refresh();
            yield break;
        }
        Remember();
        Close();
        sent?.Invoke();
    }
}
