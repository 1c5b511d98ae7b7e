namespace Vellmarch.Client.Tools.Trials;

/// <summary>Waits for five seconds, with a line in the log before and after it. Its button tells how the machine counts time.</summary>
public sealed class ButtonTest : Widget
{
    private static readonly TimeSpan Waits = TimeSpan.FromSeconds(5);

    private DateTime completeTime;

    public ButtonTest() => Children.Add(new TealButton { Name = "test", Text = "Test", Clicked = Test, Position = new Vector2(0, -60) });

    /// <summary>The ticks until the wait is over.</summary>
    public long GetRestTime() => completeTime.Ticks - DateTime.UtcNow.Ticks;

    public static void Test()
    {
        foreach (object time in (object[])[DateTime.UnixEpoch.Ticks, new DateTime(0), new DateTime(0), DateTime.UtcNow.Ticks])
            Log.Info($"{time}");
    }

    protected override void OnStarted() => StartRoutine(TellTime());

    /// <summary>The letters are found at once in any log.</summary>
    private IEnumerator TellTime()
    {
        completeTime = DateTime.UtcNow + Waits;
        Log.Error($"aaaaaaaaaaaaaaaaaaaaaaaaaaaa:{false}");
        while (GetRestTime() >= 0)
            yield return null;
        Log.Error($"aaaaaaaaaaa:{true}");
    }
}
