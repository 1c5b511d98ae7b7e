using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;

namespace Vellmarch.Session.Storage;

/// <summary>
/// Fetches a file from the server. It may take long, but must not stall: a transfer that gets no further begins anew, until nothing has
/// come for a minute.
/// </summary>
internal sealed class Download(string address)
{
    private const float LongestTransfer = 3600, LongestStall = 20, LongestSilence = 60, PauseAfterError = 3;

    /// <summary>How often the server may answer with something else than the file, or with a damaged one.</summary>
    private const int MostAnswers = 4;

    private Transfer? running;

    /// <summary>The progress of the transfer, from 0 to 1.</summary>
    public float Progress => running?.Progress ?? 0;

    /// <summary>What went wrong; null when the file was accepted.</summary>
    public string? Problem { get; private set; }

    /// <param name="accept">Takes the file; false when it is damaged or cannot be kept.</param>
    public IEnumerator Run(Func<byte[], bool> accept)
    {
        float heardAt = Clock.RealTime;
        for (int answers = 0; ;)
        {
            running = Transfer.Get($"{address}?R={Random.Shared.Next(99999)}", LongestTransfer);
            StallWatch watch = new(Clock.RealTime);
            for (float known = 0; !running.IsDone;)
            {
                if (watch.Look(Clock.RealTime, Clock.RealDelta, running.Progress, LongestStall, LongestStall))
                    running.DropLine();
                if (running.Progress > known)
                    (known, heardAt) = (running.Progress, Clock.RealTime);
                yield return null;
            }
            Problem = running.Error ?? (accept(running.Bytes) ? null : "it is damaged");
            if (Problem is null)
                yield break;
            Log.Warning($"'{address}' did not arrive: {Problem}");
            answers += running.Error is null || running.Status >= 400 ? 1 : 0;
            if (answers == MostAnswers || Clock.RealTime - heardAt > LongestSilence || !LocalFileHandler.instance.CanWrite)
                yield break;
            yield return Wait.RealSeconds(PauseAfterError);
        }
    }
}
