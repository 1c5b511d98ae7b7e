namespace Vellmarch.Server;

/// <summary>
/// A command that clients send. The class has the name of its record in <see cref="Requests"/>, which holds the parameters; a command with
/// parameters takes the record in its constructor. The server finds the class by itself.
/// </summary>
public abstract class Command
{
    /// <summary>Whether the command is allowed before the login.</summary>
    public virtual bool IsForAnybody => false;

    /// <summary>Whether others wait for the player now, so that it is no time to look again what another device has done.</summary>
    public virtual bool IsUrgent => false;

    /// <summary>
    /// Does slow work before the command runs, while the commands of other players continue. It may read records, but changes nothing.
    /// </summary>
    public virtual Task Prepare(Glance glance) => Task.CompletedTask;

    /// <summary>Runs the command. All its changes are stored together, or none when it throws.</summary>
    /// <returns>A text is sent as it is, anything else as JSON, null as an empty text.</returns>
    /// <exception cref="Refusal">The player may not do this now.</exception>
    public abstract object? Run(Call call);

    /// <summary>
    /// The reply when the command is refused. Null makes the call a failed one that carries the word; only commands that have more to say
    /// return a record.
    /// </summary>
    /// <param name="text">The text of the word's caption.</param>
    public virtual object? Refused(string text) => null;
}

/// <summary>
/// Gives a command access to records before it runs. It must copy what it keeps, since other commands go on changing them.
/// </summary>
public sealed class Glance(ServerParts server, Func<Storage.Work, Call> open)
{
    public ServerParts Server => server;

    public Task<T> At<T>(Func<Call, T> look) => server.Database.DoInTurn(work => look(open(work)));

    /// <summary>The same for one of many parts, between which everybody else has a turn.</summary>
    public Task<T> AtPart<T>(Func<Call, T> look) => server.Database.DoPart(work => look(open(work)));
}
