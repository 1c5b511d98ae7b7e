using System.Text.Json;
using System.Threading.RateLimiting;
using Microsoft.Data.Sqlite;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Gateway;

/// <summary>Runs a command for its sender: as one transaction, and only once for each request.</summary>
public sealed class CommandRunner(ServerParts server, ILogger log)
{
    private const string OtherAccount = "error_OtherAccount";
    private const string Damaged = "error_DamagedAccount";

    /// <summary>The fields that every command carries in addition to its own parameters.</summary>
    /// <param name="tables">The tables by which the player has decided; null from older clients, and where they don't matter.</param>
    private sealed record Sent(int? token, string? UID, string? checkTransferID, string? tables)
    {
        /// <summary>Whether it is an order by which the player may lose something. All of these name the tables.</summary>
        public bool IsOrder => tables is not null;
    }

    public async Task<Outcome> Run(string name, JsonElement parameters, Session session, string address)
    {
        try
        {
            Command command = CommandList.Make(name, parameters);
            Sent sent = Read(parameters);
            await NoteProof(sent, session);
            string? account = command.IsForAnybody ? null : await Identify(sent, session);
            Request request = new(command, name, sent.token!.Value, account ?? session.Id);
            Func<Work, Call> open = work => new Call(server, session, account, work, address);
            // One at a time, so that nobody takes the threads and the accounts from all others.
            using RateLimitLease turn = await server.Limits.Commands.AcquireAsync(account ?? session.Id);
            using RateLimitLease place = await server.Limits.Work.AcquireAsync(session.Source);
            Refusal.Unless(turn.IsAcquired && place.IsAcquired, Refusal.TooMuch);
            if (sent.tables is { Length: > 0 } seen && seen != server.Referee.Rules.tables)
                return await server.Database.DoInTurn(work => Earlier(work, request) ?? new Outcome("", Requests.Request.NewTables));
            return await Answer(request, open, sent.IsOrder ? session : null);
        }
        catch (Refusal refusal)
        {
            return new Outcome("", refusal.Word);
        }
        catch (SqliteException problem)
        {
            log.LogError("{Command} changed nothing: the accounts fail, since {Reason}", name, Database.Reason(problem));
            return new Outcome("", Requests.Request.ServerFault);
        }
        catch (Exception problem)
        {
            log.LogError(problem, "{Command} broke off; nothing was changed", name);
            return new Outcome("", Requests.Request.ServerFault);
        }
    }

    /// <summary>A command with its owner. All of these fields together identify a repeated request.</summary>
    private sealed record Request(Command Command, string Name, int Token, string Owner);

    /// <summary>Answers a request; a repeated one gets its first outcome, good or refused.</summary>
    /// <param name="ordering">The session of an order by which the player may lose something; null for all other requests.</param>
    private async Task<Outcome> Answer(Request request, Func<Work, Call> open, Session? ordering)
    {
        try
        {
            await request.Command.Prepare(new Glance(server, open));
            return await server.Database.DoInTurn(work =>
            {
                if (Earlier(work, request) is { } earlier)
                    return earlier;
                // Whoever is refused learns by that of the other device, so the next order is taken.
                bool isUpToDate = ordering is null || server.Sessions.CatchUp(ordering, request.Owner);
                Refusal.Unless(isUpToDate || request.Command.IsUrgent, Requests.Request.OtherDevice);
                object? answer = request.Command.Run(open(work));
                Refusal.Unless(!server.Database.Damage.Harms(request.Owner), Damaged);
                if (ordering is not null)
                    server.Sessions.NoteOrder(ordering, request.Owner);
                return Keep(work, request, Describe(work, request, answer));
            });
        }
        catch (Refusal refusal)
        {
            // Most commands miss what cannot be read, and refuse for a reason that would mislead.
            string word = server.Database.Damage.Harms(request.Owner) ? Damaged : refusal.Word;
            object? answer = request.Command.Refused(server.Tables.Caption(word));
            return await server.Database.DoInTurn(work => Earlier(work, request)
                ?? Keep(work, request, answer is null ? new Outcome("", word) : new Outcome(Text(work, answer))));
        }
    }

    private static Outcome? Earlier(Work work, Request request) =>
        CommandList.MayRunAgain(request.Name) ? null : Replies.Find(work, request.Owner, request.Token, request.Name);

    private Outcome Keep(Work work, Request request, Outcome outcome)
    {
        if (!CommandList.MayRunAgain(request.Name))
            Replies.Keep(work, request.Owner, request.Token, request.Name, outcome, server.Clock.GetUtcNow().ToUnixTimeSeconds());
        return outcome;
    }

    private async Task NoteProof(Sent sent, Session session)
    {
        if (sent.checkTransferID is not { Length: > 0 } proof || proof == session.Proof)
            return;
        // The session keeps it.
        Refusal.Unless(proof.Length <= TransferIds.Length);
        await server.Database.DoInTurn(work =>
        {
            TransferIds.NoteSent(work, proof);
            return true;
        });
        session.Proof = proof;
    }

    /// <summary>
    /// Finds the session's account: the one that logged in, or for a session that a client opened later without a login, the one whose
    /// transfer id it sends. The command keeps it, since another account may log in to the session before the command ends.
    /// </summary>
    private async Task<string> Identify(Sent sent, Session session)
    {
        if (session.Account is null && sent is { UID: { } uid, checkTransferID: { } proof }
            && await server.Database.DoInTurn(work => TransferIds.Proves(work, uid, proof)))
            session.Account = uid;
        string? account = session.Account;
        Refusal.Unless(account != null, Requests.Request.LoginFirst);
        Refusal.Unless(sent.UID is null or "" or "none" || sent.UID == account, OtherAccount);
        Refusal.Unless(!server.Database.Damage.Harms(account), Damaged);
        return account;
    }

    private static Sent Read(JsonElement parameters)
    {
        try
        {
            Sent sent = parameters.Deserialize<Sent>(Json.Options)!;
            Refusal.Unless(sent.token != null);
            return sent;
        }
        catch (JsonException)
        {
            throw new Refusal(Refusal.BadRequest);
        }
    }

    private static Outcome Describe(Work work, Request request, object? answer) =>
        new(Text(work, answer), IsAccount: answer is UserDataObject { UID: { } uid } && uid == request.Owner);

    private static string Text(Work work, object? answer) => answer switch
    {
        null => "",
        string text => text,
        _ => work.Finish(answer),
    };
}
