using System.Globalization;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Web;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>A unit in the list of those to send.</summary>
/// <param name="Duty">The current duty that the unit would have to leave, shown on a ribbon.</param>
/// <param name="WhyNot">The reason why the unit cannot go; "" when it can.</param>
/// <param name="Helps">Whether the unit meets a requirement or brings a bonus.</param>
/// <param name="IsBound">Whether the unit would have to leave a team, a legion, or the unit that it supports.</param>
public sealed record Candidate(UnitObject Unit, string Duty, string WhyNot, bool Helps, bool IsBound);

/// <summary>Chooses the party for an errand. All that changes the chances is listed beside it.</summary>
public sealed partial class ExpeditionPrePanel : CloseUpPage
{
    private const char Separator = '|';

    /// <summary>As many names as one can read before the notice is gone.</summary>
    private const int MostNames = 3;

    /// <summary>The duties that units can be freed from.</summary>
    private const UnitCanGoExpeditionResult Bound =
        UnitCanGoExpeditionResult.UnitInAnyTeam | UnitCanGoExpeditionResult.UnitInLegionTeam | UnitCanGoExpeditionResult.UnitIsDefender;

    /// <summary>All duties.</summary>
    private const UnitCanGoExpeditionResult Busy =
        Bound | UnitCanGoExpeditionResult.UnitInExpedition | UnitCanGoExpeditionResult.UnitInLegionWar;

    /// <summary>The party, in the order in which it was chosen.</summary>
    private readonly List<int> soldierUnitID = [];

    /// <summary>Those who leave their other duties when the party does, as the player has agreed.</summary>
    private readonly HashSet<int> released = [];
    private ExpeditionInfoObject? dataInfo;
    private List<Goods> costs = [];
    private bool isFull;
    private Action? sent;

    public override string URL => "/expeditionprepare/";

    private string Flag => $"GoExpeditionUnits_{dataInfo?.ID}";

    /// <param name="isFull">Whether the most errands allowed are already running.</param>
    /// <param name="sent">Called when a party has left.</param>
    public void Open(ExpeditionInfoObject row, bool isFull, Action sent)
    {
        (dataInfo, this.isFull, this.sent) = (row, isFull, sent);
        costs =
        [
            .. (row.costType ?? []).Select((type, i) =>
                Goods.Of(type, row.costID?.ElementAtOrDefault(i) ?? 0, row.costNum?.ElementAtOrDefault(i) ?? 0)),
        ];
        Head.Title = Caption.Get(row.name);
        view.Address = row.bgUrl ?? "";
        webBtn.SetShown(!string.IsNullOrEmpty(row.webURL));
        soldierUnitID.Clear();
        released.Clear();
        // Starts with the last party, since it is likely to go again.
        soldierUnitID.AddRange(LoadGoExpeditionUnits().Where(id => CanGo(ClientData.instance.GetUnit(id))).Take(row.partyNumReq));
        UIFrameManager.GoURL(URL);
    }

    public override void OnClose()
    {
        Remember(soldierUnitID);
        base.OnClose();
    }

    private IEnumerable<int> LoadGoExpeditionUnits() => ClientFlag.GetStr(Flag).Split(Separator)
        .Select(static text => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? id : -1)
        .Where(static id => id >= 0);

    private void Remember(IEnumerable<int> party) => ClientFlag.SetStr(Flag, string.Join(Separator, party));

    private void ReadMore() => WebViewPage.OpenActivityDetail(dataInfo?.webURL ?? "");

    private void PressSoldier(Candidate candidate)
    {
        bool leaves = TakeOut(candidate.Unit.id);
        if (!leaves && dataInfo?.isReachPartyMax(soldierUnitID.Count) == true)
        {
            ButtonSFX.Cancel();
            Notice.Show(Caption.Get("Journey_partyFull"));
            return;
        }
        if (!leaves)
            Choose(candidate.Unit);
        ShowParty();
    }

    /// <summary>Removes a unit from the party.</summary>
    private void PressPlace(int place)
    {
        if (place >= soldierUnitID.Count)
            return;
        TakeOut(soldierUnitID[place]);
        ShowParty();
    }

    /// <summary>
    /// Takes a unit out of the party. It keeps its duties, and is asked for anew: by then, others may leave the same company.
    /// </summary>
    /// <returns>Whether it was there.</returns>
    private bool TakeOut(int unit)
    {
        released.Remove(unit);
        return soldierUnitID.Remove(unit);
    }

    private bool MayGo(UnitObject? unit) => CanGo(unit) || (unit is not null && released.Contains(unit.id) && IsOnlyBound(unit));

    /// <summary>Adds a unit to the party. One with other duties has to leave them when the party goes, if the player agrees.</summary>
    private void Choose(UnitObject unit)
    {
        if (MayGo(unit))
            soldierUnitID.Add(unit.id);
        else if (IsOnlyBound(unit))
            Companions.AskToFree(unit, soldierUnitID.Where(released.Contains), () =>
            {
                released.Add(unit.id);
                Choose(unit);
                ShowParty();
            });
    }

    /// <summary>
    /// Fills the free places: first with units that meet a requirement, then with those that bring the most and let the party get full.
    /// </summary>
    private void ChooseForMe()
    {
        List<UnitObject> free = GetSortedUnits(CanGo);
        Predicate<UnitObject>[] rounds = [IsStillNeeded, unit => LeavesRoom(unit, free), unit => FitIn(unit.id)];
        foreach (Predicate<UnitObject> isMeant in rounds)
        {
            foreach (UnitObject unit in free)
            {
                if (soldierUnitID.Count < dataInfo!.partyNumReq && !soldierUnitID.Contains(unit.id) && isMeant(unit))
                    soldierUnitID.Add(unit.id);
            }
        }
        if (soldierUnitID.Count == 0)
            Notice.Show(Caption.Get(IsAnybodyFree ? "Journey_noneFits" : "Journey_nobodyFree"));
        else if (free.Exists(unit => !soldierUnitID.Contains(unit.id) && IsStillNeeded(unit)))
            Notice.Show(Caption.Get("Journey_partyFull"));
        else if (dataInfo!.teamCondition?.IsMetBy(Session.Expeditions.PartyOf(soldierUnitID)) == false)
            TellWhoCouldGo();
        ShowParty();
    }

    /// <summary>Names those who would be what the errand asks for, if they were free.</summary>
    private void TellWhoCouldGo()
    {
        IEnumerable<UnitObject> bound = GetSortedUnits(unit => IsOnlyBound(unit) && IsStillNeeded(unit));
        string[] names = [.. bound.Take(MostNames).Select(static unit => unit.GetLocalName())];
        Notice.Show(names.Length switch
        {
            0 => Caption.Get("Journey_noneFits"),
            1 => Caption.Get("Journey_couldGo", names[0]),
            _ => Caption.Get("Journey_couldGo_many", string.Join(", ", names)),
        });
    }

    private void Refresh()
    {
        if (dataInfo is null)
            return;
        soldierUnitID.RemoveAll(id => !MayGo(ClientData.instance.GetUnit(id)));
        ListUnits(dataInfo);
        ShowParty();
    }

    /// <summary>Shows the party and its chances. The list keeps its scroll position.</summary>
    private void ShowParty()
    {
        List<ExpeditionMember> party = Session.Expeditions.PartyOf(soldierUnitID);
        units.List.Refresh();
        ShowPlaces(dataInfo!.partyNumReq);
        chosen.Text = Caption.Get("Journey_chosen", $"{party.Count}", $"{dataInfo.partyNumReq}");
        lines.Records = GetFacts(dataInfo, party);
        bool isFit = dataInfo.teamCondition?.IsMetBy(party) != false;
        chance.Caption = isFit || party.Count == 0 ? "Journey_success" : "Journey_successLacks";
        double success = dataInfo.SuccessRateFor(party);
        successRateLabel.Text = Percent(success);
        successRate.Value = (float)(success / 100);
        expeditionTimeLabel.Text = MiscUtilities.FormatTimeSpanStr(TimeSpan.FromSeconds(dataInfo.SecondsFor(party)));
        go.Price = costs.Exists(IsMoney) ? costs.Find(IsMoney) : null;
        go.Enabled = party.Count > 0 && !isFull && isFit && costs.TrueForAll(static cost => cost.IsHeld);
    }

    /// <summary>Lists the units: available ones first, and of these the helpful ones; within that the player's sorting holds.</summary>
    private void ListUnits(ExpeditionInfoObject errand)
    {
        order.Show();
        filter.Show();
        units.Records =
        [
            .. order.Turn(UnitSorting.SortUnit(order.Key, null, UnitSortType.PVE)).Select(ClientData.instance.GetUnit).OfType<UnitObject>()
                .Where(unit => filter.Lists(unit, errand)).Select(Describe)
                .OrderBy(static one => one.WhyNot != "").ThenBy(static one => one.IsBound).ThenByDescending(static one => one.Helps),
        ];
    }

    private Candidate Describe(UnitObject unit)
    {
        bool isBound = IsOnlyBound(unit);
        string duty = !isBound ? "" : ClientData.instance.userData!.IsInAnyTeamLeader(unit.id) ? "Team_leads" : "Journey_bound";
        return new Candidate(unit, Caption.Get(duty), ReasonOf(unit), Helps(unit), isBound);
    }

    private void Go()
    {
        // Once the account tells that they are away, the page lets go of them.
        List<int> party = [.. soldierUnitID];
        Orders.Send(new GoExpedition { ID = dataInfo!.ID, units = party, released = [.. party.Where(released.Contains)] }, _ =>
        {
            Close();
            Remember(party);
            Notice.Show(Caption.Get("GoExpedition_success"));
            sent?.Invoke();
        }, refused: Refresh);
    }
}
