using System.Net;
using System.Runtime.CompilerServices;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Vellmarch.Server.Files;
using Vellmarch.Server.Gateway;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Web;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server;

/// <summary>A running game server. It can live inside the game itself or in a program of its own.</summary>
public sealed class GameServer : IAsyncDisposable
{
    private const int LargestRequest = 512 << 10;

    /// <summary>How much of a request is taken before its turn comes.</summary>
    private const int LargestWaiting = 64 << 10;

    /// <summary>The connections of all sources. Each counts as an open file, and some systems end a program that has 10,000.</summary>
    private const int MostConnections = 9000;

    private readonly WebApplication app;

    private GameServer(WebApplication app, ServerParts parts, Uri address) => (this.app, Parts, Address) = (app, parts, address);

    /// <summary>The server's address for clients, with a "/" at the end.</summary>
    public Uri Address { get; }

    /// <summary>The keys that clients need to communicate with this server.</summary>
    public WireKeys Keys => Parts.Keys;

    public ServerParts Parts { get; }

    /// <exception cref="IOException">The port is taken, or another server uses the data.</exception>
    public static async Task<GameServer> StartAsync(ServerOptions options)
    {
        // Finds commands without a record now, not when the first player calls.
        RuntimeHelpers.RunClassConstructor(typeof(CommandList).TypeHandle);
        ServerParts? parts = null;
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(options.Address, options.Port, listen => listen.Use(next => async connection =>
            {
                IPAddress? from = (connection.RemoteEndPoint as IPEndPoint)?.Address;
                // The connections of an HTTPS proxy on this machine are those of all players.
                bool isProxy = options.PublicAddress is { Scheme: "https" } && from != null && IPAddress.IsLoopback(from);
                using RateLimitLease? place = isProxy ? null : parts!.Limits.Connections.AttemptAcquire(Limits.SourceOf(from));
                if (place?.IsAcquired != false)
                    await next(connection);
                else
                    connection.Abort();
            }));
            kestrel.Limits.MaxConcurrentConnections = MostConnections;
            kestrel.Limits.MaxRequestBodySize = LargestRequest;
            // The default of five seconds is too short for a busy machine or a poor line.
            kestrel.Limits.MinRequestBodyDataRate = new MinDataRate(bytesPerSecond: 100, gracePeriod: TimeSpan.FromSeconds(30));
            kestrel.AddServerHeader = false;
        });
        builder.WebHost.UseSockets(static sockets => sockets.MaxReadBufferSize = LargestWaiting);
        // Leaves signals to the program that runs the server.
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        if (options.Complain is { } complain)
        {
            // Hides startup errors from the log, since the caller gets them as an exception, and a warning after each sleep of the machine.
            builder.Logging.SetMinimumLevel(LogLevel.Warning).AddFilter("Microsoft.Extensions.Hosting", LogLevel.None)
                .AddFilter("Microsoft.AspNetCore.Server.Kestrel", LogLevel.Error).AddProvider(new ComplaintLog(complain));
        }
        WebApplication app = builder.Build();

        try
        {
            parts = new ServerParts(options, app.Logger);
            GameGateway game = new(parts, app.Logger);
            FileGateway files = new(parts);
            RoomGateway rooms = new(parts);
            WebGateway pages = new(parts);
            // Supports an HTTPS proxy in front of the server, on this machine.
            app.UseForwardedHeaders(new()
            {
                ForwardedHeaders = ForwardedHeaders.XForwardedFor | ForwardedHeaders.XForwardedProto | ForwardedHeaders.XForwardedHost,
            });
            // A proxy may keep the address to itself, or run on another machine, which is not believed.
            if (options.PublicAddress is { Scheme: "https" } known)
                app.Use((context, next) =>
                {
                    (context.Request.Scheme, context.Request.Host) = (known.Scheme, new HostString(known.Authority));
                    return next(context);
                });
            app.UseWebSockets();
            app.Run(context => context.Request switch
            {
                { Method: "POST" } => InTurn(parts.Limits.Requests, context, game.Handle),
                { Path.Value: RoomGateway.Path } => InTurn(parts.Limits.Lines, context, async line =>
                {
                    // Lines stay open for as long as somebody plays, so the end of the server does not wait for them.
                    using CancellationTokenRegistration end = app.Lifetime.ApplicationStopping.Register(line.Abort);
                    await rooms.Handle(line);
                }),
                { Path.Value: { } path } when path.StartsWith(WebGateway.Root, StringComparison.Ordinal) =>
                    InTurn(parts.Limits.Requests, context, pages.Handle),
                _ => InTurn(parts.Limits.Downloads, context, files.Handle),
            });
            await parts.Packages.PackOwn();
            await app.StartAsync();
            string address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
            return new GameServer(app, parts, new Uri(address.Replace(IPAddress.Any.ToString(), "127.0.0.1")));
        }
        catch
        {
            await app.DisposeAsync();
            parts?.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        using CancellationTokenSource limit = new(TimeSpan.FromSeconds(2));
        try
        {
            await app.StopAsync(limit.Token);
        }
        finally
        {
            await app.DisposeAsync();
            Parts.Dispose();
        }
    }

    /// <summary>Handles a request when its source has a place free; refuses it when too many wait already.</summary>
    private static async Task InTurn(PartitionedRateLimiter<string> limit, HttpContext context, Func<HttpContext, Task> handle)
    {
        using RateLimitLease place = await limit.AcquireAsync(Limits.SourceOf(context), cancellationToken: context.RequestAborted);
        if (place.IsAcquired)
            await handle(context);
        else
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
    }

    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
