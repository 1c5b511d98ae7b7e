namespace Vellmarch.Tests.Server;

/// <summary>A world with just enough for an account: some units, a few areas, a shop.</summary>
public abstract class SmallWorld : ServerTest
{
    protected override string ContentFolder => Path.Combine(AppContext.BaseDirectory, "Server", "SmallWorld");

    internal static object Figure(string name = "Wren", int face = 1) =>
        new { name, classID = 0, gender = 0, faceID = face, hairID = 2, hairColorID = 0, skinColorID = 1, eyesColorID = 2 };

    /// <summary>Makes a player with an account and a figure.</summary>
    protected async Task<TestClient> Player()
    {
        TestClient player = await Client().Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", Figure())).Text);
        return player;
    }
}
