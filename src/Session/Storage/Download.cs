using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;

namespace Vellmarch.Session.Storage;

/// <summary>
/// Fetches a file from the server. It may take long, but must not stall: a transfer that gets no further is begun again, for the part that
/// is missing, until nothing has come for a minute.
/// </summary>
internal sealed class Download(string address)
{
    private const float LongestTransfer = 3600, LongestStall = 20, LongestSilence = 60, PauseAfterError = 3;

    /// <summary>How often the server may answer with something else than the file, or with a damaged one.</summary>
    private const int MostAnswers = 4;

    /// <summary>The statuses of replies: the whole file, only the part that was asked for, and none since the file is shorter.</summary>
    private const int Whole = 200, PartOnly = 206, NoSuchPart = 416;

    private Transfer? running;

    /// <summary>What earlier transfers have brought, and which share of the file that is.</summary>
    private byte[] begun = [];
    private float begunShare;

    /// <summary>How much of the file is here, from 0 to 1.</summary>
    public float Progress => running?.Status switch
    {
        Whole => running.Progress,
        PartOnly => begunShare + (1 - begunShare) * running.Progress,
        _ => begunShare,
    };

    /// <summary>What went wrong; null when the file was accepted.</summary>
    public string? Problem { get; private set; }

    /// <param name="accept">Takes the file; false when it is damaged or cannot be kept.</param>
    public IEnumerator Run(Func<byte[], bool> accept)
    {
        double heardAt = Clock.RealTime;
        for (int answers = 0; ;)
        {
            running = Transfer.Get($"{address}?R={Random.Shared.Next(99999)}", LongestTransfer, start: begun.Length);
            StallWatch watch = new(Clock.RealTime);
            // A reply of which only the head arrives is silence, too: some lines let nothing longer through.
            for (float known = Transfer.HeadShare; !running.IsDone;)
            {
                if (watch.Look(Clock.RealTime, Clock.RealDelta, running.Progress, LongestStall, LongestStall))
                    running.DropLine();
                if (running.Progress > known)
                    (known, heardAt) = (running.Progress, Clock.RealTime);
                yield return null;
            }
            byte[] come = running.Status switch
            {
                Whole => running.Bytes,
                PartOnly => [.. begun, .. running.Bytes],
                _ => begun,
            };
            Problem = running.Error ?? (accept(come) ? null : "it is damaged");
            if (Problem is null)
            {
                // Whoever shows the progress keeps this object, but nobody needs the file here any more.
                (running, begun, begunShare) = (null, [], 1);
                yield break;
            }
            Log.Warning($"'{address}' did not arrive: {Problem}");
            answers += running.Error is null || running.Status >= 400 ? 1 : 0;
            // A file that has changed on the server meanwhile is found to be damaged, and then fetched from its beginning.
            if (running.Error is null || running.Status == NoSuchPart)
                (begunShare, begun) = (0, []);
            else if (come.Length != begun.Length)
                (begunShare, begun, heardAt) = (Progress, come, Clock.RealTime);
            running = null;
            if (answers == MostAnswers || Clock.RealTime - heardAt > LongestSilence || !LocalFileHandler.instance.CanWrite)
                yield break;
            yield return Wait.RealSeconds(PauseAfterError);
        }
    }
}
