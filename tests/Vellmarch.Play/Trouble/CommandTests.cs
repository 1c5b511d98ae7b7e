using Vellmarch.Client.Lobby;
using Vellmarch.Session.Net;

namespace Vellmarch.Tests.Play;

/// <summary>Commands that pages send through <see cref="ServerAPI"/>.</summary>
public class CommandTests : PlayTest
{
    private ServerResponseObject Ask(Action<ServerAPI.callback_sro> send)
    {
        ServerResponseObject? answer = null;
        send(reply => answer = reply);
        Player.WaitUntil("the reply", () => answer != null);
        return answer!;
    }

    [Fact]
    public void Pages_can_send_commands_and_forget_about_them()
    {
        const int Almanac = 14, Latch = 2000;
        EnterLobby();
        Assert.Equal("", Ask(cb => ServerAPI.UseItem_unit(Almanac, 2, "use", Latch, cb)).Result);
        Assert.Equal("error_UnitNotOwned", Ask(cb => ServerAPI.UseItem_unit(Almanac, 1, "use", 2001, cb)).Result);

        // A stage that was never cleared cannot be cleared automatically; the account is refreshed all the same.
        ServerResponseObject walked = Ask(cb => ServerAPI.MopUpBattle(1, 1, 0, [Latch], 1, cb));
        Assert.StartsWith("error_", walked.Result);
        Assert.True(ClientData.instance.GetUnit(Latch)!.GetLv() > 1);

        string built = Ask(static cb => ServerAPI.UpgradeLegionBuilding(1, 99, cb)).Result;
        Assert.StartsWith("error_", built);
        Assert.NotEmpty(ClientData.Legion.warStatus!.questStatusList!);
    }
}
