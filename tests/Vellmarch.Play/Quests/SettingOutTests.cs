using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Tests.Play;

/// <summary>Companies that cannot set out: every page says who keeps them at home, before the player presses anything.</summary>
public class SettingOutTests : PlayTest
{
    private const int Stranger = 2001;

    private static UserDataObject Account => ClientData.instance.userData!;

    [Fact]
    public void Whoever_is_on_an_errand_is_named_wherever_their_company_would_go()
    {
        EnterLobby(static account =>
        {
            account.HasWon(1);
            account.units!.Add(new() { id = Stranger, expedition = true });
            account.team!["t0"]![1] = Stranger;
            account.arenaPVPTeam = new() { ["t0"] = [.. account.team["t0"]!] };
        });
        string name = ClientData.instance.GetUnit(Stranger)!.GetLocalName(), words = Caption.Get("error_CompanyIsAway", name);
        DeployPage.Open(1, 1, 0);
        Player.Find(words);
        Assert.Equal(Caption.Get("Duty_awayNames", name), Player.TextOf("mop up note"));
        Player.Press("to battle");
        Player.Press("ok");
        Player.Press("back");

        Player.Press("arena");
        Player.Find(words);
        Assert.False(SceneObject.Find("fight")!.Get<Button>()!.Enabled);

        Player.Press("units");
        Player.Press($"unit {Stranger}");
        Player.Press("details");
        Player.Press("dismiss");
        Player.Find(Caption.Get("error_UnitIsAway", name));
    }

    [Fact]
    public void A_press_behind_a_companion_leads_to_those_who_can_stand_there()
    {
        EnterLobby(static account => account.units!.Add(new() { id = Stranger }));
        PrepareNext();
        Player.Press("supporter");
        Player.Press($"unit {Stranger}");
        Player.Press(Caption.Get("Choose_supporterDo"));
        Player.WaitUntil("the pair", static () => TeamKind.Quests[Account, UserDataObject.Selected].Supporters.Contains(Stranger));
        Player.Find("to battle");
    }

    [Fact]
    public void Whoever_stays_at_home_anyway_keeps_nobody_there()
    {
        EnterLobby(static account =>
        {
            account.units!.Add(new() { id = Stranger, expedition = true });
            account.team!["t0"] = [.. account.team["t0"]!.Take(4), Stranger];
        });
        Assert.Equal(5, Account.team!["t0"]!.Count);
        PrepareNext();
        Player.Find(Caption.Get("Deploy_staysHome", ClientData.instance.GetUnit(Stranger)!.GetLocalName(), "4"));
        Player.Press("to battle");
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
    }
}
