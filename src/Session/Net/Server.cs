using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>
/// Asks the game server for something: <c>yield return Server.Ask(new BuyUnitCap(), reply)</c>. Nothing is thrown; the reply tells
/// how it ended, whatever happened.
/// </summary>
public static class Server
{
    /// <summary>In seconds. Quick answers come without a flicker.</summary>
    private const float CoverAfter = 0.3f;

    /// <summary>How long to wait before each repeat while the server cannot be reached, in seconds.</summary>
    private static readonly float[] Pauses = [1, 2, 4];

    private static readonly HashSet<string> underWay = [];
    private static int waiting;

    /// <summary>Covers the page while the player waits, and uncovers it.</summary>
    public static Action<bool>? Covering { get; set; }

    /// <summary>Leads to the title, as the server cannot be reached any more.</summary>
    public static Action? LineLost { get; set; }

    /// <summary>Tells the player why the server has refused something.</summary>
    public static Action<Refusal>? Refusing { get; set; }

    /// <summary>
    /// Asks for something that the player has ordered, and tells them when the server refuses it; after that the caller only looks
    /// whether <see cref="Reply{T}.IsGood"/>.
    /// </summary>
    public static IEnumerator Do<T>(Request<T> request, Reply<T> reply) where T : class
    {
        IEnumerator steps = Ask(request, reply);
        try
        {
            while (steps.MoveNext())
                yield return steps.Current;
        }
        finally
        {
            (steps as IDisposable)?.Dispose();
        }
        if (reply is { Ending: Ending.Refused, Refusal: { } refusal })
            Refusing?.Invoke(refusal);
    }

    /// <summary>
    /// Asks while the player waits. The page is covered when it takes longer. A second press for the same thing is ignored until
    /// the first one is answered.
    /// </summary>
    public static IEnumerator Ask<T>(Request<T> request, Reply<T> reply) where T : class
    {
        Dictionary<string, object?> parameters = request.Parameters();
        string press = Request.NameOf(request.GetType()) + ServerUtil.JsonBuilder(parameters);
        if (!underWay.Add(press))
        {
            reply.End(Ending.Ignored);
            yield break;
        }
        bool isCovered = false;
        float began = Clock.RealTime;
        IEnumerator steps = Insist(request, reply);
        try
        {
            while (steps.MoveNext())
            {
                if (!isCovered && Clock.RealTime - began >= CoverAfter)
                {
                    isCovered = true;
                    Cover(1);
                }
                yield return steps.Current;
            }
        }
        finally
        {
            (steps as IDisposable)?.Dispose();
            underWay.Remove(press);
            if (isCovered)
                Cover(-1);
        }
        if (reply.Ending == Ending.Lost)
            LineLost?.Invoke();
    }

    /// <summary>Asks once without showing it, for what nobody waits for or what has a cover of its own.</summary>
    public static IEnumerator AskQuietly<T>(Request<T> request, Reply<T> reply) where T : class
    {
        reply.Init();
        IEnumerator call = ServerUtil.RESTCall(request, reply);
        try
        {
            while (call.MoveNext())
                yield return call.Current;
        }
        finally
        {
            (call as IDisposable)?.Dispose();
        }
        reply.End();
    }

    /// <summary>Tries again while the server cannot be reached. It does a repeated command once.</summary>
    private static IEnumerator Insist<T>(Request<T> request, Reply<T> reply) where T : class
    {
        for (int i = 0; ; i++)
        {
            IEnumerator call = AskQuietly(request, reply);
            try
            {
                while (call.MoveNext())
                    yield return call.Current;
            }
            finally
            {
                (call as IDisposable)?.Dispose();
            }
            if (reply.Ending != Ending.Lost || i == Pauses.Length)
                yield break;
            yield return Wait.RealSeconds(Pauses[i]);
        }
    }

    /// <summary>Nothing is under way any more.</summary>
    internal static void Forget()
    {
        underWay.Clear();
        waiting = 0;
    }

    private static void Cover(int change)
    {
        bool wasCovered = waiting > 0;
        waiting = Math.Max(0, waiting + change);
        if (waiting > 0 != wasCovered)
            Covering?.Invoke(waiting > 0);
    }
}
