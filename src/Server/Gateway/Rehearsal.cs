using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging.Abstractions;
using Vellmarch.Server.Files;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Server.Gateway;

/// <summary>
/// Plays the first minute of somebody new, with accounts of its own that are deleted again. The first run of some commands takes up to
/// 300 ms, for which everybody would wait who comes back after a restart.
/// </summary>
public sealed class Rehearsal : IDisposable
{
    private readonly TrialServer server;
    private readonly CommandRunner runner;
    private readonly Session session;
    private int commands;

    /// <param name="options">The options of the server that starts afterwards.</param>
    public Rehearsal(ServerOptions options)
    {
        server = new TrialServer(options);
        runner = new CommandRunner(server.Parts, NullLogger.Instance);
        session = server.Parts.Sessions.Open();
    }

    /// <summary>Holds a rehearsal, or none where temporary files have no room: the server can start all the same.</summary>
    /// <param name="options">The options of the server that starts afterwards.</param>
    /// <returns>Whether the server failed, as it would for everybody who comes.</returns>
    public static async Task<bool> Hold(ServerOptions options)
    {
        try
        {
            using Rehearsal rehearsal = new(options);
            return await rehearsal.Play() == Request.ServerFault;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or SqliteException)
        {
            // If something else is wrong, the server says so itself.
            return false;
        }
    }

    /// <returns>The word of the first command that was refused; null when all went well.</returns>
    public async Task<string?> Play()
    {
        Tables world = server.Parts.Tables;
        // Nobody gets past an area without stages, nor sets out at a level without oil.
        if (Tables.MissingIn(world.Content).Any() || world.Areas.Exists(area => world.Stages(area.groupId).Count == 0)
            || world.Levels.Exists(static level => level.apLimit <= 0))
            return Request.ServerFault;
        // Each game asks this first.
        Outcome tables = await Send(new GetClientDataMD5 { UID = "none" });
        if (tables.Error != null)
            return tables.Error;
        string secret = RandomNumberGenerator.GetHexString(64);
        Outcome made = await Send(new GetFreeAcountID { deviceID = secret });
        if (made.Error != null)
            return made.Error;
        string uid = Json.Read<GetFreeAcountID.Made>(made.Output)!.newID;
        Request[] others =
        [
            new Login { UID = uid, password = secret },
            new GetTransferID { deviceID = secret },
            new CreateAvatar { name = "Nobody", gender = 0, faceID = 1, hairID = 2, hairColorID = 0, skinColorID = 1, eyesColorID = 2 },
            new GetUserData(),
            new FetchUserData().About([uid]),
            new GetArenaDataAndList(),
            new ListGifts(),
        ];
        foreach (Request request in others)
        {
            Outcome outcome = await Send(request);
            if (outcome.Error != null)
                return outcome.Error;
            // Those who come back have accounts that are read from the file.
            if (outcome.IsAccount)
                Json.Read<UserDataObject>(outcome.Output);
        }
        return null;
    }

    public void Dispose() => server.Dispose();

    private Task<Outcome> Send(Request request)
    {
        Dictionary<string, object?> parameters = request.Parameters();
        parameters["token"] = ++commands;
        return runner.Run(
            Request.NameOf(request.GetType()), JsonSerializer.SerializeToElement(parameters, Json.Options), session, "http://localhost");
    }
}
