using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Session.Net;

/// <summary>The sessions with each host.</summary>
public static partial class ServerUtil
{
    public const int EXPIRE_SEC = 3300;

    private static readonly Dictionary<string, Session> sessions = [];

    static ServerUtil() => Loop.AddReset(static () =>
    {
        sessions.Clear();
        unheard.Clear();
        (underWay, trouble) = (0, "");
    });

    /// <summary>The outer reply of every command; no error word means that it went well.</summary>
    public sealed class RESTResponse
    {
        public string? result;
        public string? code;
        public string? error;

        /// <summary>The enciphered part of the reply; the session fields are only set when one is created.</summary>
        public sealed class Inner
        {
            public string? output;
            public string? sessionID;
            public string? sessionKey;
        }
    }

    public sealed class Session
    {
        public string? ID;
        public string Key = "";
        public DateTime StartTime = Clock.Now.LocalDateTime;
        public string name = "";
    }

    /// <summary>The host's session; null when it has expired.</summary>
    public static Session? GetSession(string host)
    {
        if (!sessions.TryGetValue(host, out Session? session))
            return null;
        if ((Clock.Now.LocalDateTime - session.StartTime).TotalSeconds <= EXPIRE_SEC)
            return session;
        sessions.Remove(host);
        return null;
    }

    public static void SetSession(Session session) => sessions[session.name] = session;

    public static void RemoveSession(string host) => sessions.Remove(host);

    private static IEnumerator OpenSession(string host, ServerResponseObject output)
    {
        yield return RESTCall(host, CreateSession, [], output);
        if (output.IsFailed)
            yield break;
        if (!Json.TryRead(output.Result, out Session? session) || session is not { ID.Length: > 0, Key.Length: > 0 })
        {
            output.Fail(Unreadable);
            yield break;
        }
        session.StartTime = Clock.Now.LocalDateTime;
        session.name = host;
        SetSession(session);
    }
}
