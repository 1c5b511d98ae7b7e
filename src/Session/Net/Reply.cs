using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>How a request to the server ended.</summary>
public enum Ending
{
    /// <summary>The request has not ended, or the caller stopped waiting.</summary>
    Open = 0,
    Good = 1,

    /// <summary>The server has decided against it.</summary>
    Refused = 2,

    /// <summary>The server was not reached, or its answer was unreadable.</summary>
    Lost = 3,

    /// <summary>The same request was still pending.</summary>
    Ignored = 4,

    /// <summary>The server no longer knows the player, and refuses a new login, or no longer takes the invitation.</summary>
    Unknown = 5,

    /// <summary>The server was not able to do it. Nothing was changed, and the same request may be sent again.</summary>
    Failed = 6,
}

/// <summary>The outcome of a request. The caller creates it, <see cref="Server.Ask"/> fills it.</summary>
/// <typeparam name="T">The type of a good reply.</typeparam>
public sealed class Reply<T> : ServerResponseObject where T : class
{
    private T? value, readAhead;

    public Ending Ending { get; private set; }

    /// <summary>The answer, read on first use; null when there is none.</summary>
    public T? Value => IsGood ? value ??= Read() : null;

    /// <summary>Why there is no answer; null after a good one.</summary>
    public Refusal? Refusal { get; private set; }

    public bool IsGood => Ending == Ending.Good;

    /// <summary>The value of <see cref="Server.Changes"/> for which the reply is valid.</summary>
    internal int Changes { get; set; }

    /// <summary>
    /// Whether the server has answered other commands since this request was sent that may have changed the account. One in this reply may
    /// then be older than what the client knows.
    /// </summary>
    public bool IsOvertaken => Changes != Server.Changes;

    /// <summary>Whether the server has answered, whatever it said.</summary>
    public bool IsAnswered => Ending is Ending.Good or Ending.Refused or Ending.Failed;

    internal void End(Ending ending) => Ending = ending;

    internal override void ReadAhead() => readAhead = !IsFailed && Result is ['{' or '[', ..] and not T ? Read() : null;

    /// <summary>Ends a reply whose request was not sent, since an earlier one had to succeed first.</summary>
    public void FailLike<TFirst>(Reply<TFirst> first, Refusal? refusal) where TFirst : class
    {
        FailLike(first);
        (value, Ending, Refusal) = (null, first.Ending, refusal);
    }

    /// <summary>Evaluates the reply and sets how the request ended.</summary>
    internal void End()
    {
        (value, readAhead, Refusal) = (readAhead, null, Refusal.Find(this) ?? WordInPlaceOfRecord());
        Ending = IsDisconnect || IsFailed && Result == ServerUtil.Unreadable ? Ending.Lost
            : Refusal is null ? Ending.Good : Refusal.Word == Request.ServerFault ? Ending.Failed : Ending.Refused;
    }

    /// <summary>The refusal of commands that answer with a plain word, such as "not_enough_ap", instead of a record.</summary>
    private Refusal? WordInPlaceOfRecord() =>
        typeof(T) != typeof(string) && Result.Length > 0 && char.IsLetter(Result[0]) && Result != "null" ? Refusal.Of(Result) : null;

    private T? Read()
    {
        if (Result is T text)
            return text;
        if (Result == "")
            return null;
        if (Json.TryRead(Result, out T? record, out string problem))
            return record;
        Log.Error($"The reply is no {typeof(T).Name}: {problem}");
        return null;
    }
}
