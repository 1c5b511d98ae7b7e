using Vellmarch.Engine;

namespace Vellmarch.Tests.Engine;

/// <summary>Tests that run the loop share its clocks and scenes, so they follow each other and each begins afresh.</summary>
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

    /// <summary>Looks for errors when everything has been cleaned up, so that a fault of one test leaves nothing to the next.</summary>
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
