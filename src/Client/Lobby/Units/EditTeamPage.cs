using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The player's teams: a place is pressed, then the unit that shall stand there; or a unit is carried to its place. Every change counts
/// at once.
/// </summary>
public sealed partial class EditTeamPage : CloseUpPage
{
    /// <summary>Behind the address: the teams that hold areas down are meant.</summary>
    public const string ForHolding = "hold";

    public override string URL => "/editteampage/";

    protected override string Lesson => "OpenTeams";

    private static TeamArrangement Team => TeamKind.Main[ClientData.instance.userData, UserDataObject.Selected];

    public override void OnOpen(string[] param)
    {
        AccountTeams.IsSuppress = param.ElementAtOrDefault(2) == ForHolding;
        teams.Show(ClientData.instance.userData is { } account ? TeamKind.Main.Read(account).Current : 0);
        ChoosePlace(TeamArrangement.Nowhere);
        units.Reload();
        base.OnOpen(param);
    }

    /// <summary>The second press on a place lets it go again.</summary>
    public void ChoosePlace(int place)
    {
        row.Chosen = place == row.Chosen ? TeamArrangement.Nowhere : place;
        int front = row.Chosen >= TeamArrangement.Behind ? Team[row.Chosen - TeamArrangement.Behind] : TeamArrangement.Nobody;
        units.Head.Title = row.Chosen < 0 ? Caption.Get("Team_hint")
            : front < 0 ? Caption.Get("Team_forPlace", $"{row.Chosen + 1}")
            : Caption.Get("Team_forBehind", Caption.GetUnitName(front));
        takeOut.Enabled = Team[row.Chosen] >= 0;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        TeamCommits.Changed += Follow;
    }

    protected override void OnDisabled()
    {
        TeamCommits.Changed -= Follow;
        base.OnDisabled();
    }

    private void Follow(TeamKind kind)
    {
        if (kind == TeamKind.Main)
            units.Reload();
    }

    private void TakeOut()
    {
        ButtonSFX.Ok();
        Companions.TakeOut(TeamKind.Main, row.Chosen, () => ChoosePlace(TeamArrangement.Nowhere));
    }

    /// <summary>Without a chosen place, a press on a member of the team selects its place, and any other unit joins at the end.</summary>
    private void Press(ShownUnit who)
    {
        int place = row.Chosen >= 0 ? row.Chosen : Team.PlaceOf(who.Id);
        if (row.Chosen < 0 && place >= 0)
        {
            ButtonSFX.Select();
            ChoosePlace(place);
            return;
        }
        if (place < 0 && (place = Team.Front.Count) == UserDataObject.TeamPlaces)
        {
            ButtonSFX.Cancel();
            return;
        }
        ButtonSFX.Ok();
        Companions.Put(TeamKind.Main, who, place, () => ChoosePlace(TeamArrangement.Nowhere));
    }
}
