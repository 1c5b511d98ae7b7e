using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Tests.Play;

public class IdleTests : PlayTest
{
    private const long MostGrowth = 1 << 20;

    /// <summary>Some players leave the game open for hours.</summary>
    [Fact]
    public void A_minute_in_the_lobby_takes_no_memory()
    {
        EnterLobby();
        Idle(20);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        Idle(60);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, -MostGrowth * 100, MostGrowth);
    }

    private void Idle(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Player.Frame)
        {
            Player.Step();
            Composition.Build();
        }
    }
}
