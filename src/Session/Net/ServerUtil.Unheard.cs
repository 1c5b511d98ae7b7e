using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>
/// The client's half of running each command once; src/Server/README.md explains the whole. Commands with a lost or damaged answer are kept
/// here, since the server may have carried them out. When the player tries again, the same command is sent with its former number, and the
/// server repeats its first answer for a known number.
/// </summary>
public static partial class ServerUtil
{
    /// <summary>The commands without an answer, with their numbers and the step at which they were last under way.</summary>
    private static readonly Dictionary<string, (int Number, long Step)> unheard = [];

    /// <summary>Counts what happens to commands, so that earlier can be told from later.</summary>
    private static long steps;

    /// <summary>
    /// Forgets unanswered commands that a request replaces, such as those with former teams. Whoever wants these again gives a new order
    /// then, and does not repeat the old one.
    /// </summary>
    internal static void Outdate(Request request)
    {
        string name = Request.NameOf(request.GetType()), same = $"{name}{JsonBuilder(request.Parameters())[..^1]},";
        foreach (string former in unheard.Keys)
        {
            if (former.StartsWith(name + "{", StringComparison.Ordinal) && !former.StartsWith(same, StringComparison.Ordinal))
                unheard.Remove(former);
        }
    }

    private static int TokenFor(string functionName, Dictionary<string, object?> param) =>
        unheard.Count > 0 && unheard.TryGetValue(KeyOf(functionName, param), out (int Number, long) former) ? former.Number : GenToken();

    /// <summary>
    /// Marks a command as unanswered before it is sent, since a second press or a closing page may end the waiting early.
    /// </summary>
    /// <returns>The step at which it was sent.</returns>
    private static long Expect(string functionName, Dictionary<string, object?> param)
    {
        if (functionName != CreateSession)
            unheard[KeyOf(functionName, param)] = ((int)param[Token]!, ++steps);
        return steps;
    }

    /// <summary>Identifies a command by what the player wants: its number, the proof of a login and the tables may change.</summary>
    private static string KeyOf(string functionName, Dictionary<string, object?> param) =>
        functionName + JsonBuilder(param.Where(static pair => pair.Key is not (Token or Proof or SeenTables)).ToDictionary());

    /// <summary>
    /// Records how a command ended. It is kept until it has an answer, or until the player has an account that was asked for afterwards,
    /// and so shows whether it was carried out.
    /// </summary>
    private static void Remember(string functionName, Dictionary<string, object?> param, ServerResponseObject output, long began)
    {
        if (functionName == CreateSession)
            return;
        string request = KeyOf(functionName, param);
        if (IsUnheard(output))
        {
            unheard[request] = ((int)param[Token]!, ++steps);
            return;
        }
        unheard.Remove(request);
        if (functionName != nameof(GetUserData) || output.IsFailed)
            return;
        foreach ((string former, (int, long Step) last) in unheard)
        {
            if (last.Step < began)
                unheard.Remove(former);
        }
    }

    /// <summary>
    /// Whether a command is still without an answer. A request for a new session is none, since the server has not looked at the command
    /// yet.
    /// </summary>
    private static bool IsUnheard(ServerResponseObject output) =>
        output.IsDisconnect || output.IsFailed && (output.Result == Unreadable || output.Status?.error == NoSession);
}
