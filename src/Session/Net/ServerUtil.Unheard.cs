namespace Vellmarch.Session.Net;

/// <summary>
/// The client's half of running each command once; src/Server/README.md explains the whole. Commands with a lost or damaged answer are kept
/// here, since the server may have carried them out. When the player tries again, the same command is sent with its former number, and the
/// server repeats its first answer for a known number.
/// </summary>
public static partial class ServerUtil
{
    private static readonly Dictionary<string, int> unheard = [];

    private static int TokenFor(string functionName, Dictionary<string, object?> param) =>
        unheard.Count > 0 && unheard.TryGetValue(functionName + JsonBuilder(param), out int token) ? token : GenToken();

    /// <summary>
    /// Marks a command as unanswered before it is sent, since a second press or a closing page may end the waiting early.
    /// </summary>
    private static void Expect(string functionName, Dictionary<string, object?> param)
    {
        if (functionName != CreateSession)
            unheard[WithoutToken(functionName, param)] = (int)param[Token]!;
    }

    private static string WithoutToken(string functionName, Dictionary<string, object?> param) =>
        functionName + JsonBuilder(param.Where(static pair => pair.Key != Token).ToDictionary());

    /// <summary>Records how a command ended. It is kept until it has an answer, or until the player's account was loaded again.</summary>
    private static void Remember(string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        if (functionName == CreateSession)
            return;
        string request = WithoutToken(functionName, param);
        if (IsUnheard(output))
            unheard[request] = (int)param[Token]!;
        else if (functionName == "GetUserData" && !output.IsFailed)
            unheard.Clear();
        else
            unheard.Remove(request);
    }

    /// <summary>
    /// Whether a command is still without an answer. A request for a new session is none, since the server has not looked at the command
    /// yet.
    /// </summary>
    private static bool IsUnheard(ServerResponseObject output) =>
        output.IsDisconnect || output.IsFailed && (output.Result == Unreadable || output.Status?.error == NoSession);
}
