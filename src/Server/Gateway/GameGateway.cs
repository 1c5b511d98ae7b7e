using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Threading.RateLimiting;
using Vellmarch.Shared;

namespace Vellmarch.Server.Gateway;

/// <summary>Receives requests, has them run and sends the replies.</summary>
public sealed class GameGateway(ServerParts server, ILogger log)
{
    private const string CreateSession = "CreateSession";

    private readonly Sessions sessions = server.Sessions;
    private readonly CommandRunner runner = new(server, log);

    public async Task Handle(HttpContext context)
    {
        if (!IsOneOfUs(context.Request.Headers))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            await context.Response.Send(Envelope.WriteError(Requests.Request.OldInvitation));
            return;
        }
        byte[] answer;
        try
        {
            Envelope.Request? request =
                await JsonSerializer.DeserializeAsync<Envelope.Request>(context.Request.Body, Json.Options, context.RequestAborted);
            answer = await Answer(context, request);
        }
        catch (JsonException)
        {
            answer = Envelope.WriteError(Refusal.BadRequest);
        }
        catch (BadHttpRequestException refused)
        {
            // Too large or too slow.
            context.Response.StatusCode = refused.StatusCode;
            return;
        }
        using RateLimitLease room = server.Limits.Answers.AttemptAcquire(
            Limits.SourceOf(context), Math.Min(answer.Length >> 10, Limits.MostUnread));
        if (!room.IsAcquired)
        {
            // The command may have run. Whoever loses an answer asks for it again, but a refusal would say that nothing was done.
            context.Abort();
            return;
        }
        context.Response.ContentType = "application/json;charset=utf-8";
        await context.Response.Send(answer);
    }

    private async Task<byte[]> Answer(HttpContext context, Envelope.Request? request)
    {
        string command = context.Request.Path.Value![1..], address = $"{context.Request.Scheme}://{context.Request.Host}";
        if (command == CreateSession)
            return Open(request, Limits.SourceOf(context));
        if (sessions.Find(request?.sessionID) is not { } session)
            return Envelope.WriteError("401");
        if (Envelope.Read(request?.param, session, out bool packed) is not { } parameters)
            return Envelope.WriteError(Refusal.BadRequest);
        Outcome outcome = await runner.Run(command, parameters, session, address);
        if (outcome.Error is { } word)
            return Envelope.WriteError(word);
        // Large answers take as long as commands.
        using (await server.Limits.Work.AcquireAsync(session.Source))
            return Envelope.Write(outcome.Output, session, packed);
    }

    private byte[] Open(Envelope.Request? request, string source)
    {
        if (Envelope.ReadOpening(request?.param, server.Keys) is null)
            return Envelope.WriteError(Refusal.BadRequest);
        using RateLimitLease place = server.Limits.NewSessions.AttemptAcquire(source);
        return place.IsAcquired ? Envelope.WriteOpening(sessions.Open(source), server.Keys) : Envelope.WriteError(Refusal.TooMuch);
    }

    private bool IsOneOfUs(IHeaderDictionary headers) =>
        Equal(headers["X-Application-Id"], server.Keys.ApplicationId) & Equal(headers["X-REST-API-Key"], server.Keys.RestKey);

    private static bool Equal(string? sent, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(sent ?? ""), Encoding.UTF8.GetBytes(expected));
}
