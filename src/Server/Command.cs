namespace Vellmarch.Server;

/// <summary>
/// One command that clients send. The class is called like its record in <see cref="Requests"/>, which holds the parameters;
/// a command that has any takes the record in its constructor. The server finds the class by itself.
/// </summary>
public abstract class Command
{
    /// <summary>Whether it may come before anybody has logged in.</summary>
    public virtual bool IsForAnybody => false;

    /// <summary>
    /// Whether it can simply run again when its request comes a second time. All others run once, and the repeated request
    /// gets the first answer, which is stored until then.
    /// </summary>
    public virtual bool MayRunAgain => false;

    /// <summary>
    /// Does what takes long, before the command runs and while others go on. It may look at records, but changes nothing.
    /// </summary>
    public virtual void Prepare(Glance glance)
    {
    }

    /// <summary>Carries the command out. All its changes are kept together, or none when it throws.</summary>
    /// <returns>A text goes out as it is, anything else as JSON, null as an empty text.</returns>
    /// <exception cref="Refusal">The player may not do this now.</exception>
    public abstract object? Run(Call call);

    /// <summary>
    /// What the client gets when the command is refused. Null makes the call a failed one that carries the word; commands
    /// whose callers look for the word inside a good reply give that reply here.
    /// </summary>
    /// <param name="text">What the word's caption says, for replies that clients show as they are.</param>
    public virtual object? Refused(string word, string text) => null;
}

/// <summary>Shows records to a command that has not begun yet. What it takes along must be its own: others go on changing them.</summary>
public sealed class Glance(ServerParts server, Func<Storage.Work, Call> open)
{
    public ServerParts Server => server;

    public T At<T>(Func<Call, T> look) => server.Database.Do(work => look(open(work)));
}

/// <summary>A command that only looks.</summary>
public abstract class Query : Command
{
    public sealed override bool MayRunAgain => true;
}
