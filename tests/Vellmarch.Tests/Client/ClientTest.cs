using System.Collections;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Client;

/// <summary>Tests of the client have a player folder of their own and begin in the state of a freshly started program.</summary>
public abstract class ClientTest : EngineTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("player").FullName;

    protected ClientTest()
    {
        Folders.Data = folder;
        WireKeys.Current = WireKeys.Make();
        SystemConfig.LoadFromURL = false;
        Loop.Reset();
    }

    public override void Dispose()
    {
        Transfer.Route(null);
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Milliseconds that each frame waits for running requests.</summary>
    protected int Patience { get; set; } = 100;

    /// <summary>Runs frames until something has happened, with time for the threads that do it.</summary>
    protected static void StepUntil(Func<bool> condition, float frame = 0.01f)
    {
        for (System.Diagnostics.Stopwatch waited = System.Diagnostics.Stopwatch.StartNew(); !condition();)
        {
            Assert.True(waited.Elapsed.TotalSeconds < 60, "It does not happen.");
            Loop.Step(frame);
            Thread.Yield();
        }
    }

    /// <summary>Runs a routine to its end.</summary>
    protected void Finish(IEnumerator steps, float seconds = 300)
    {
        Routine routine = CoroutineHub.GetInstance().StartRoutine(steps);
        for (float passed = 0; !routine.IsDone; passed += 0.1f)
        {
            Assert.True(passed < seconds, "The routine does not end.");
            BackgroundWork.AwaitAll(TimeSpan.FromMilliseconds(Patience));
            Loop.Step(0.1f);
        }
    }
}
