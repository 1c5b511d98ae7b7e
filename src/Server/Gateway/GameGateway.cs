using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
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
            return;
        }
        byte[] answer;
        try
        {
            Envelope.Request? request =
                await JsonSerializer.DeserializeAsync<Envelope.Request>(context.Request.Body, Json.Options, context.RequestAborted);
            answer = await Answer(context.Request.Path.Value![1..], request, $"{context.Request.Scheme}://{context.Request.Host}");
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
        context.Response.ContentType = "application/json;charset=utf-8";
        context.Response.ContentLength = answer.Length;
        await context.Response.Body.WriteAsync(answer, context.RequestAborted);
    }

    private async Task<byte[]> Answer(string command, Envelope.Request? request, string address)
    {
        if (command == CreateSession)
            return Envelope.ReadOpening(request?.param, server.Keys) is null
                ? Envelope.WriteError(Refusal.BadRequest)
                : Envelope.WriteOpening(sessions.Open(), server.Keys);
        if (sessions.Find(request?.sessionID) is not { } session)
            return Envelope.WriteError("401");
        if (Envelope.Read(request?.param, session, out bool packed) is not { } parameters)
            return Envelope.WriteError(Refusal.BadRequest);
        Outcome outcome = await runner.Run(command, parameters, session, address);
        return outcome.Error is { } word ? Envelope.WriteError(word) : Envelope.Write(outcome.Output, session, packed);
    }

    private bool IsOneOfUs(IHeaderDictionary headers) =>
        Equal(headers["X-Application-Id"], server.Keys.ApplicationId) & Equal(headers["X-REST-API-Key"], server.Keys.RestKey);

    private static bool Equal(string? sent, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(sent ?? ""), Encoding.UTF8.GetBytes(expected));
}
