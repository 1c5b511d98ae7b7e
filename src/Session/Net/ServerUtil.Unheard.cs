namespace Vellmarch.Session.Net;

/// <summary>
/// Commands whose answers were lost on the way: nobody knows whether the server has carried them out. When the player tries
/// again, the same command goes out with its former number, so that it is done once.
/// </summary>
public static partial class ServerUtil
{
    private static readonly Dictionary<string, int> unheard = [];

    private static int TokenFor(string functionName, Dictionary<string, object?> param) =>
        unheard.Count > 0 && unheard.Remove(functionName + JsonBuilder(param), out int token) ? token : GenToken();

    /// <summary>Notes how a command ended.</summary>
    private static void Remember(string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        if (functionName == CreateSession)
            return;
        if (output.IsDisconnect)
            unheard[functionName + JsonBuilder(param.Where(static pair => pair.Key != Token).ToDictionary())] = (int)param[Token]!;
        else if (functionName == "GetUserData" || !functionName.StartsWith("Get", StringComparison.Ordinal))
            unheard.Clear(); // The player has gone on, or sees by now what was done.
    }
}
