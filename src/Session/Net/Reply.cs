using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Session.Net;

/// <summary>How a request to the server ended.</summary>
public enum Ending
{
    /// <summary>It has not, or whoever asked went away.</summary>
    Open = 0,
    Good = 1,
    Refused = 2,

    /// <summary>The server was not reached, or nobody could read its answer.</summary>
    Lost = 3,

    /// <summary>The same request was still under way.</summary>
    Ignored = 4,

    /// <summary>The server does not know the player any more, and does not let them in again.</summary>
    Unknown = 5,
}

/// <summary>What became of a request. The caller makes it, <see cref="Server.Ask"/> fills it.</summary>
/// <typeparam name="T">What a good reply reads as.</typeparam>
public sealed class Reply<T> : ServerResponseObject where T : class
{
    private T? value;

    public Ending Ending { get; private set; }

    /// <summary>The answer, read on first use; null when there is none.</summary>
    public T? Value => value ??= IsGood ? Read() : null;

    /// <summary>Why there is no answer; null after a good one.</summary>
    public Refusal? Refusal { get; private set; }

    public bool IsGood => Ending == Ending.Good;

    internal void End(Ending ending) => Ending = ending;

    /// <summary>Sees what has come.</summary>
    internal void End()
    {
        (value, Refusal) = (null, Refusal.Find(this) ?? WordInPlaceOfRecord());
        Ending = IsDisconnect || IsFailed && Result == ServerUtil.Unreadable ? Ending.Lost : Refusal != null ? Ending.Refused : Ending.Good;
    }

    /// <summary>Some commands refuse with a plain word, such as "not_enough_ap", where a record is awaited.</summary>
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
