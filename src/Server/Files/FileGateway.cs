using System.Text;
using Vellmarch.Server.Gateway;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Files;

/// <summary>Serves the files that clients download: their configuration, the tables, the packages and single pictures.</summary>
public sealed class FileGateway(ServerParts server)
{
    /// <summary>The path of all files except the configuration.</summary>
    public const string Root = "/files/";

    private const string ConfigFolder = "/config/";
    private const string Archive = "/files/table/clientData.zip";
    private const string Updates = "/files/update/";
    public const string Pictures = "/files/pictures/";

    public Task Handle(HttpContext context)
    {
        string path = context.Request.Path.Value!;
        if (path.StartsWith(ConfigFolder, StringComparison.Ordinal) && Release.IsConfigFile(path[ConfigFolder.Length..], server.Keys))
            return Send(context, Configuration(context.Request), "text/plain");
        if (path == Archive)
            return SendParts(context, new MemoryStream(server.MasterData.Archive, writable: false), "application/zip");
        if (path.StartsWith(Updates, StringComparison.Ordinal) && path[Updates.Length..].Split('/', 2) is [var platform, var name])
            return name == "filelist"
                ? Send(context, server.Packages.FileList, "application/json")
                : SendPackage(context, name, platform);
        if (path.StartsWith(Pictures, StringComparison.Ordinal))
        {
            string? picture = server.Packages.FindPicture(path[Pictures.Length..]);
            return SendFile(context, picture, Packages.KindOf(picture ?? ""));
        }
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    /// <summary>The configuration with which clients reach this server.</summary>
    private byte[] Configuration(HttpRequest request)
    {
        Dictionary<string, string> values = new()
        {
            ["game_server_address"] = request.Host.Host,
            ["game_server_port"] = (request.Host.Port ?? (request.IsHttps ? 443 : 80)).ToString(),
            ["game_server_protocol"] = request.Scheme,
            ["isOfflineState"] = "false",
            ["isRecordMode"] = "false",
            ["recording"] = "false",
            ["playback"] = "false",
            ["isLocalStaticData"] = "false",
            ["timeout_retry_time"] = "20",
            ["timeout_create_session"] = "20",
            ["timeout_no_response"] = "10",
            ["compress"] = "true",
        };
        return Encoding.UTF8.GetBytes(DeEncode.EncryptFast(Json.Write(values), server.Keys.ConfigKey, false));
    }

    private static Task Send(HttpContext context, byte[] bytes, string kind)
    {
        context.Response.ContentType = kind;
        return context.Response.Send(bytes);
    }

    private async Task SendPackage(HttpContext context, string name, string platform) =>
        await SendFile(context, await server.Packages.Pack(name, platform), "application/zip");

    private static Task SendFile(HttpContext context, string? path, string kind)
    {
        if (path is null || !File.Exists(path))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return Task.CompletedTask;
        }
        return SendParts(context, File.OpenRead(path), kind);
    }

    /// <summary>Sends a file, or only the part that a client with a poor line still needs of it.</summary>
    private static Task SendParts(HttpContext context, Stream file, string kind) =>
        TypedResults.Stream(file, kind, enableRangeProcessing: true).ExecuteAsync(context);
}
