using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The player's teams: a place is pressed, then whoever shall stand there.</summary>
public sealed partial class EditTeamPage : CloseUpPage, ITeamStrip
{
    private int place = TeamRow.Nowhere;

    public override string URL => "/editteampage/";

    public bool CanUseTeam => true;

    private static UserDataObject? Account => ClientData.instance.userData;

    public override void OnOpen(string[] param)
    {
        units.Head.Order.Text = Caption.Get("Level");
        teams.Show(Account?.teamCurrent ?? 0);
        base.OnOpen(param);
    }

    public void RefreshCards(int team)
    {
        Account?.teamCurrent = team;
        ChoosePlace(TeamRow.Nowhere);
    }

    /// <summary>The second press on a place lets it go again.</summary>
    public void ChoosePlace(int pressed)
    {
        place = pressed == place ? TeamRow.Nowhere : pressed;
        List<int> front = Account?.GetTeamList(UserDataObject.Selected, true) ?? [];
        row.Show(front, place);
        row.ShowAlly(isShown: false);
        units.Head.Title = place < 0 ? Caption.Get("Team_hint")
            : place < TeamRow.Behind ? Caption.Get("Team_forPlace", $"{place + 1}")
            : Caption.Get("Team_forBehind", Caption.GetUnitName(front[place - TeamRow.Behind]));
        takeOut.Enabled = place >= 0;
        units.Records = [.. (Account?.units ?? []).OrderByDescending(unit => front.Contains(unit.id)).ThenByDescending(static unit => unit.GetLv())];
    }

    private static void Fill(UnitsCard card, UnitObject unit, bool isChosen) => card.Show(unit, new(
        unit.vanguard >= 0 ? Caption.Get("Duty_backs") : Account?.GetTeamList(UserDataObject.Selected, true)?.Contains(unit.id) == true ? Caption.Get("Unit_inTeam") : ""));
}
