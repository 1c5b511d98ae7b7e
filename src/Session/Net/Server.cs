using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>
/// Sends requests to the game server: <c>yield return Server.Do(new BuyUnitCap(), reply)</c>. Nothing is thrown; the reply tells how the
/// request ended.
/// </summary>
public static class Server
{
    /// <summary>The server's error word for a player whom it no longer knows.</summary>
    private const string LoginFirst = "error_LoginFirst";

    /// <summary>Seconds before the page is covered, so that quick answers cause no flicker.</summary>
    private const float CoverAfter = 0.3f;

    /// <summary>Seconds after which the player is asked whether to go on waiting, and after which nothing is repeated any more.</summary>
    private const float LongWait = 15, TooLong = 60;

    /// <summary>Seconds to wait before each retry while the server cannot be reached.</summary>
    private static readonly float[] Pauses = [1, 2, 4];

    private static readonly HashSet<string> underWay = [];
    private static int waiting;
    private static bool isLoggingIn;

    static Server() => Loop.AddReset(static () =>
    {
        underWay.Clear();
        (waiting, isLoggingIn) = (0, false);
    });

    /// <summary>Covers the page while the player waits, and uncovers it.</summary>
    public static Action<bool>? Covering { get; set; }

    /// <summary>Asks the player whether to go on waiting. The question is over when the page is uncovered.</summary>
    public static Action? Delaying { get; set; }

    /// <summary>Tells the player why the server has refused something.</summary>
    public static Action<Refusal>? Refusing { get; set; }

    /// <summary>Tells the player why the game cannot continue, and returns to the title.</summary>
    public static Action<string>? LineLost { get; set; }

    /// <summary>
    /// Sends a request that the player has made, and shows any refusal to them; afterwards the caller only needs to check <see
    /// cref="Reply{T}.IsGood"/>.
    /// </summary>
    /// <param name="isQuiet">Whether the player does not wait: the page is not covered then, and errors are not shown.</param>
    public static IEnumerator Do<T>(Request<T> request, Reply<T> reply, bool isQuiet = false) where T : class
    {
        if (isQuiet)
        {
            yield return AskQuietly(request, reply);
            yield break;
        }
        yield return Ask(request, reply);
        if (reply is { IsAnswered: true, Refusal: { } refusal })
            Refusing?.Invoke(refusal);
    }

    /// <summary>
    /// Sends a request while the player waits. The page is covered when it takes longer. A second press for the same request is ignored
    /// until the first one is answered.
    /// </summary>
    public static IEnumerator Ask<T>(Request<T> request, Reply<T> reply) where T : class
    {
        // All tries send the same parameters, which keep the number of the first one.
        Dictionary<string, object?> sent = request.Parameters();
        string press = Request.NameOf(request.GetType()) + ServerUtil.JsonBuilder(sent);
        if (!underWay.Add(press))
        {
            reply.End(Ending.Ignored);
            yield break;
        }
        bool isCovered = false;
        float began = Clock.RealTime;
        Tween.After(reply, nameof(Cover), CoverAfter, () => Cover(isCovered = true)).InRealTime = true;
        Tween.After(reply, nameof(Delaying), LongWait, static () => Delaying?.Invoke()).InRealTime = true;
        try
        {
            yield return Send(request, sent, reply);
            // Repeating is safe, since the server runs a command with the same number only once.
            for (int i = 0; i < TriesAfter(reply.Ending) && Clock.RealTime - began < TooLong; i++)
            {
                yield return Wait.RealSeconds(Pauses[i]);
                yield return Send(request, sent, reply);
            }
        }
        finally
        {
            Tween.Stop(reply);
            underWay.Remove(press);
            if (isCovered)
                Cover(false);
        }
        if (reply.Ending is Ending.Lost or Ending.Unknown)
            LineLost?.Invoke(reply.Refusal is { } refusal ? refusal.Caption : Caption.Get("Net_Error"));
    }

    /// <summary>Sends a request once without covering the page, when the player does not wait or the page has its own cover.</summary>
    public static IEnumerator AskQuietly<T>(Request<T> request, Reply<T> reply) where T : class =>
        Send(request, request.Parameters(), reply);

    /// <summary>A server that fails once may be able to do it a moment later; if it goes on failing, waiting is of no use.</summary>
    private static int TriesAfter(Ending ending) => ending switch
    {
        Ending.Lost => Pauses.Length,
        Ending.Failed => 1,
        _ => 0,
    };

    private static IEnumerator Send<T>(Request<T> request, Dictionary<string, object?> sent, Reply<T> reply) where T : class
    {
        yield return SendOnce(request, sent, reply);
        if (reply.Refusal?.Word != LoginFirst || isLoggingIn)
            yield break;
        // Logs in again, since the server was restarted or the player was away for long.
        Reply<string> login = new();
        yield return LogIn(ClientData.instance.LocalDataCache?.seqID ?? "", login);
        if (login.IsGood)
            yield return SendOnce(request, sent, reply);
        else
            reply.End(login.Ending == Ending.Lost ? Ending.Lost : Ending.Unknown);
    }

    /// <summary>Logs an account in.</summary>
    public static IEnumerator LogIn(string account, Reply<string> reply)
    {
        isLoggingIn = true;
        try
        {
            yield return ServerUtil.LoginProcessing(account, reply);
            reply.End();
        }
        finally
        {
            isLoggingIn = false;
        }
    }

    private static IEnumerator SendOnce<T>(Request<T> request, Dictionary<string, object?> sent, Reply<T> reply) where T : class
    {
        reply.Init();
        yield return ServerUtil.RESTCall(Request.NameOf(request.GetType()), sent, reply);
        reply.End();
    }

    private static void Cover(bool isCovered)
    {
        int before = waiting;
        waiting = Math.Max(0, waiting + (isCovered ? 1 : -1));
        if (before > 0 != waiting > 0)
            Covering?.Invoke(isCovered);
    }
}
