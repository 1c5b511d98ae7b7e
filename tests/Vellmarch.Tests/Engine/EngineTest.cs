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

    /// <summary>Warnings and errors since the test began.</summary>
    protected List<string> Complaints { get; } = [];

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
            Complaints.Add(text);
    }
}
