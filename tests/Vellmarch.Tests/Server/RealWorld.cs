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

    /// <summary>Gives a player gold, and makes the units strong enough for any stage.</summary>
    protected static void Grow(UserDataObject account)
    {
        account.gold = 200_000;
        account.units!.ForEach(static unit => unit.exp = 500_000);
    }

    /// <summary>Ends the battle in the stage that the player has opened.</summary>
    protected static Task<TestClient.Reply> Finish(TestClient player, int areaID, int stage, bool won) =>
        player.Call("CommitBattleResult", new
        {
            areaID, areaProgress = stage, result = won ? "true" : "false", retry = "false", skillLog = "[]", turnCount = 5,
        });
}
