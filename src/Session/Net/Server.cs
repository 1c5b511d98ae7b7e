using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>
/// Sends requests to the game server: <c>yield return Server.Do(new BuyUnitCap(), reply)</c>. Nothing is thrown; the reply tells how the
/// request ended.
/// </summary>
public static class Server
{
    /// <summary>Seconds before the page is covered, so that quick answers cause no flicker.</summary>
    private const float CoverAfter = 0.3f;

    /// <summary>Seconds after which a waiting player is asked whether to go on, and between two such questions.</summary>
    public const float LongWait = 15;

    /// <summary>Seconds to wait before each retry while the server cannot be reached; the last one goes on.</summary>
    private static readonly float[] Pauses = [1, 2, 4];

    private static readonly HashSet<string> underWay = [];

    /// <summary>The requests for which the player waits.</summary>
    private static readonly List<Patience> awaited = [];
    private static int waiting;
    private static bool isLoggingIn, isAsking;

    static Server() => Loop.AddReset(static () =>
    {
        underWay.Clear();
        awaited.Clear();
        (waiting, isLoggingIn, isAsking, Changes) = (0, false, false, 0);
    });

    /// <summary>Covers the page while the player waits, and uncovers it.</summary>
    public static Action<bool>? Covering { get; set; }

    /// <summary>Asks the player whether to go on waiting. False takes the question back, since the waiting is over.</summary>
    public static Action<bool>? Delaying { get; set; }

    /// <summary>Tells the player why the server has refused something.</summary>
    public static Action<Refusal>? Refusing { get; set; }

    /// <summary>Tells the player why the game cannot continue, and returns to the title.</summary>
    public static Action<string>? LineLost { get; set; }

    /// <summary>
    /// Counts the answers to commands that may have changed the account. One that was asked for before the last of them may be older than
    /// what the client knows.
    /// </summary>
    public static int Changes { get; private set; }

    /// <summary>
    /// Whether the game goes on where it is when the player gives up what they wait for: it was only something to read, or the battle can
    /// do without it. What is asked for in the background anyway, and goes on, does not count.
    /// </summary>
    public static bool CanGoOnWithout =>
        awaited.FindAll(static one => !one.IsInBackground) is [_, ..] all && all.TrueForAll(static one => !one.IsNeeded);

    /// <summary>A request that is repeated until it is answered, or until the player gives it up.</summary>
    /// <param name="isAwaited">Tells whether the player waits for one in the background; null for all others.</param>
    private sealed class Patience(bool isNeeded, Func<bool>? isAwaited = null)
    {
        public bool IsNeeded => isNeeded;

        public bool IsInBackground => isAwaited != null;

        public bool IsAwaited => isAwaited?.Invoke() != false;

        /// <summary>Whether it is a request, and not what has to be sent before one.</summary>
        public bool IsToRead { get; init; } = true;

        public bool IsOver { get; set; }
    }

    /// <summary>Whether the player waits for something without which a page is empty.</summary>
    public static bool IsReading => awaited.Exists(static one => one is { IsInBackground: false, IsToRead: true });

    /// <summary>Ends everything for which the player waits, as if it could not be reached.</summary>
    public static void GiveUp()
    {
        foreach (Patience one in awaited)
            one.IsOver = true;
        ServerUtil.DropAll();
    }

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
        TellRefusal(reply, null);
    }

    /// <summary>
    /// Sends a request while the player waits. The page is covered when it takes longer. A second press for the same request is ignored
    /// until the first one is answered.
    /// </summary>
    public static IEnumerator Ask<T>(Request<T> request, Reply<T> reply) where T : class =>
        AwaitAnswer(request, request.Parameters(), reply);

    /// <summary>
    /// Sends an order by which the player may lose something, and shows any refusal to them. If the server has got other tables since the
    /// launch, it refuses, and the game returns to the title: the player has agreed to a former price.
    /// </summary>
    /// <param name="why">Words the reason of a refusal that the captions don't know; null for the usual words.</param>
    public static IEnumerator Order<T>(Request<T> request, Reply<T> reply, Func<Refusal, string>? why = null) where T : class
    {
        Dictionary<string, object?> sent = request.Parameters();
        sent[ServerUtil.SeenTables] = LocalDatabase.GetTable(PlayedRules.TablesFile);
        yield return AwaitAnswer(request, sent, reply);
        TellRefusal(reply, why);
    }

    private static void TellRefusal<T>(Reply<T> reply, Func<Refusal, string>? why) where T : class
    {
        if (reply is { IsAnswered: true, Refusal: { } refusal })
            Refusing?.Invoke(why is null ? refusal : refusal with { Caption = why(refusal) });
    }

    private static IEnumerator AwaitAnswer<T>(Request<T> request, Dictionary<string, object?> sent, Reply<T> reply) where T : class
    {
        string press = Request.NameOf(request.GetType()) + ServerUtil.JsonBuilder(request.Parameters());
        if (!underWay.Add(press))
        {
            reply.End(Ending.Ignored);
            yield break;
        }
        bool isCovered = false;
        Tween.After(reply, nameof(Cover), CoverAfter, () => Cover(isCovered = true)).InRealTime = true;
        try
        {
            yield return Insist(reply, () => Send(request, sent, reply), new Patience(!Request.OnlyReads(request.GetType())));
        }
        finally
        {
            Tween.Stop(reply, nameof(Cover));
            underWay.Remove(press);
            if (isCovered)
                Cover(false);
        }
    }

    /// <summary>
    /// Sends a request until it is answered, where the screen shows by itself that the player waits. It only ends without an answer when
    /// the player gives it up.
    /// </summary>
    /// <param name="isNeeded">Whether the game cannot go on without the answer.</param>
    public static IEnumerator Insist<T>(Request<T> request, Reply<T> reply, bool isNeeded = true) where T : class =>
        Insist(reply, SendingOf(request, reply), new Patience(isNeeded));

    /// <summary>Sends a request until it is answered, while the player does something else.</summary>
    /// <param name="isAwaited">Tells whether the player has come to wait for it; null when they never do.</param>
    public static IEnumerator InsistQuietly<T>(Request<T> request, Reply<T> reply, Func<bool>? isAwaited = null) where T : class =>
        Insist(reply, SendingOf(request, reply), new Patience(isNeeded: true, isAwaited ?? (static () => false)));

    /// <summary>Logs an account in while the player waits.</summary>
    public static IEnumerator LogIn(string account, Reply<string> reply) =>
        Insist(reply, () => LogInOnce(account, reply), new Patience(isNeeded: true));

    /// <summary>Sends a request once without covering the page, when the player does not wait.</summary>
    public static IEnumerator AskQuietly<T>(Request<T> request, Reply<T> reply) where T : class => SendingOf(request, reply)();

    /// <summary>All tries send the same parameters, which keep the number of the first one: the server runs it only once.</summary>
    private static Func<IEnumerator> SendingOf<T>(Request<T> request, Reply<T> reply) where T : class
    {
        Dictionary<string, object?> sent = request.Parameters();
        return () => Send(request, sent, reply);
    }

    /// <summary>Waits for what is sent in the background, before something else is sent. The player may give that up.</summary>
    public static IEnumerator Await(Func<bool> isSent)
    {
        Patience patience = new(isNeeded: false) { IsToRead = false };
        return Patiently(patience, Waiting());

        IEnumerator Waiting()
        {
            while (!isSent() && !patience.IsOver)
                yield return null;
        }
    }

    private static IEnumerator Insist<T>(Reply<T> reply, Func<IEnumerator> send, Patience patience) where T : class
    {
        yield return Patiently(patience, Trying());
        // Told when the question is gone, since both may need the same box.
        if (reply.Ending == Ending.Unknown && patience.IsAwaited)
            LineLost?.Invoke(reply.Refusal is { } refusal ? refusal.Caption : Caption.Get("Net_Error"));

        IEnumerator Trying()
        {
            for (int tries = 0; !patience.IsOver; tries++)
            {
                yield return send();
                // A server that fails once may be able to do it a moment later; if it goes on failing, waiting is of no use.
                if (reply.Ending != Ending.Lost && (reply.Ending != Ending.Failed || tries > 0))
                    break;
                double next = Clock.RealTime + Pauses[Math.Min(tries, Pauses.Length - 1)];
                while (Clock.RealTime < next && !patience.IsOver)
                    yield return null;
            }
            if (patience.IsOver && reply.Ending == Ending.Failed)
                reply.End(Ending.Lost);
        }
    }

    /// <summary>Waits for the end of some steps, and asks the player now and then whether to go on waiting.</summary>
    private static IEnumerator Patiently(Patience patience, IEnumerator steps)
    {
        awaited.Add(patience);
        AskLater();
        try
        {
            yield return steps;
        }
        finally
        {
            Tween.Stop(patience);
            awaited.Remove(patience);
            if (isAsking && !awaited.Exists(static one => one.IsAwaited))
                Delaying?.Invoke(isAsking = false);
        }

        void AskLater() => Tween.After(patience, nameof(Delaying), LongWait, () =>
        {
            if (patience.IsAwaited)
                Delaying?.Invoke(isAsking = true);
            AskLater();
        }).InRealTime = true;
    }

    private static IEnumerator Send<T>(Request<T> request, Dictionary<string, object?> sent, Reply<T> reply) where T : class
    {
        yield return SendOnce(request, sent, reply);
        if (reply.Refusal?.Word != Request.LoginFirst)
            yield break;
        // Logs in again, since the server was restarted or the player was away for long.
        Reply<string> login = new();
        if (!isLoggingIn)
            yield return LogInOnce(ClientData.instance.LocalDataCache?.seqID ?? "", login);
        while (isLoggingIn)
            yield return null;
        if (login.Ending is Ending.Good or Ending.Open)
        {
            yield return SendOnce(request, sent, reply);
            yield break;
        }
        // To log in again, as the first refusal says, is of no use then.
        if (login.Refusal?.Word == Login.MovedAccount)
            reply.FailLike(login, login.Refusal);
        reply.End(login.Ending == Ending.Lost ? Ending.Lost : Ending.Unknown);
    }

    /// <summary>Logs an account in, or fails at once.</summary>
    public static IEnumerator LogInOnce(string account, Reply<string> reply)
    {
        isLoggingIn = true;
        try
        {
            reply.Init();
            yield return ServerUtil.LoginProcessing(account, reply);
            Judge(reply);
        }
        finally
        {
            isLoggingIn = false;
        }
    }

    private static IEnumerator SendOnce<T>(Request<T> request, Dictionary<string, object?> sent, Reply<T> reply) where T : class
    {
        reply.Init();
        reply.Changes = Changes;
        yield return ServerUtil.RESTCall(Request.NameOf(request.GetType()), sent, reply);
        Judge(reply);
        if (!reply.IsAnswered || Request.MayRunAgain(request.GetType()))
            yield break;
        Changes++;
        reply.Changes++;
    }

    private static void Judge<T>(Reply<T> reply) where T : class
    {
        reply.End();
        if (reply.Refusal?.Word is Request.OldInvitation or Request.NewTables)
            reply.End(Ending.Unknown);
    }

    private static void Cover(bool isCovered)
    {
        int before = waiting;
        waiting = Math.Max(0, waiting + (isCovered ? 1 : -1));
        if (before > 0 != waiting > 0)
            Covering?.Invoke(isCovered);
    }
}
