using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>Tests on the world that comes with the game.</summary>
public abstract class RealWorld : ServerTest
{
    protected override string ContentFolder => ShippedFolders.Content;

    /// <summary>Makes a player with a figure, and with the changes that the test needs.</summary>
    protected async Task<TestClient> Player(Action<UserDataObject>? change = null)
    {
        TestClient player = await Client().Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
        Change(player, change ?? (static _ => { }));
        return player;
    }

    protected void Change(TestClient player, Action<UserDataObject> change) => Server.Parts.Database.Do(work =>
    {
        change(work.Get<UserDataObject>(player.UID));
        return true;
    });

    protected static async Task<UserDataObject> Account(TestClient player) => (await player.Call("GetUserData")).Read<UserDataObject>();

    /// <summary>Ends the battle in the stage that the player has opened.</summary>
    protected static Task<TestClient.Reply> Finish(TestClient player, int areaID, int stage, bool won) =>
        player.Call("CommitBattleResult", new
        {
            areaID, areaProgress = stage, result = won ? "true" : "false", retry = "false", skillLog = "[]", turnCount = 5,
        });
}
