namespace Vellmarch.Session.Net;

/// <summary>
/// The client's half of "done once", which src/Server/README.md tells as a whole. Commands whose answers were lost or spoilt on the
/// way, or for which nobody has waited, stand here, since nobody knows whether the server has carried them out. When the player tries
/// again, the same command goes out with its former number, and the server gives a number that it knows its first answer.
/// </summary>
public static partial class ServerUtil
{
    private static readonly Dictionary<string, int> unheard = [];

    private static int TokenFor(string functionName, Dictionary<string, object?> param) =>
        unheard.Count > 0 && unheard.TryGetValue(functionName + JsonBuilder(param), out int token) ? token : GenToken();

    /// <summary>A second press, or a page that closes, may end the waiting before the answer has come.</summary>
    private static void Expect(string functionName, Dictionary<string, object?> param)
    {
        if (functionName != CreateSession)
            unheard[WithoutToken(functionName, param)] = (int)param[Token]!;
    }

    private static string WithoutToken(string functionName, Dictionary<string, object?> param) =>
        functionName + JsonBuilder(param.Where(static pair => pair.Key != Token).ToDictionary());

    /// <summary>Notes how a command ended. It is only forgotten once it has an answer, or once the player sees what was done.</summary>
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

    /// <summary>A server that asks for a new session has not looked at the command yet, so this says nothing of an earlier try.</summary>
    private static bool IsUnheard(ServerResponseObject output) =>
        output.IsDisconnect || output.IsFailed && (output.Result == Unreadable || output.Status?.error == NoSession);
}
