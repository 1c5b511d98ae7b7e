namespace Vellmarch.Tests.Engine;

/// <summary>Tests that run the loop share its clocks and scenes, so they run one after the other, each from a fresh state.</summary>
[CollectionDefinition("Loop", DisableParallelization = true)]
public class LoopCollection;

[Collection("Loop")]
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        Loop.Reset();
        Log.Written += Keep;
    }

    /// <summary>Warnings and errors since the test began. <see cref="Complaints.Take"/> takes one that the test expects.</summary>
    protected Complaints Complaints { get; } = [];

    /// <summary>Checks for errors after everything has been cleaned up, so that a failure of one test does not affect the next.</summary>
    void IDisposable.Dispose()
    {
        Dispose();
        if (Complaints.Errors is { Count: > 0 } errors)
            Assert.Fail($"The test did not expect:\n{string.Join('\n', errors)}");
    }

    public virtual void Dispose()
    {
        Log.Written -= Keep;
        Loop.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Frames(int count = 1, float seconds = 0.1f)
    {
        for (int i = 0; i < count; i++)
            Loop.Step(seconds);
    }

    private void Keep(LogLevel level, string text)
    {
        if (level > LogLevel.Info)
            Complaints.Add(level, text);
    }
}
