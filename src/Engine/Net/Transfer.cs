using System.Net;
using System.Security.Authentication;
using System.Text;

namespace Vellmarch.Engine.Net;

/// <summary>
/// A request over HTTP that a routine can wait for or look at once a frame. It never throws: what went wrong stands in
/// <see cref="Error"/>, HTTP error statuses included.
/// </summary>
public sealed class Transfer : IOperation
{
    /// <summary>The share of the way that is done when a whole body is sent and the reply has not begun.</summary>
    private const float BodyShare = 0.5f;

    /// <summary>The share of the way from there that is done when the reply has begun, but nothing of its body has come.</summary>
    public const float HeadShare = 0.01f;

    /// <summary>Bytes that the machine takes at once, even if they get no further. They count as sent when the reply begins.</summary>
    private const int Buffered = 64 << 10;

    private static HttpMessageHandler? detour;
    private static HttpClient client = MakeClient();

    private readonly HttpClient line = client;
    private readonly CancellationTokenSource drop = new();
    private readonly float sentShare;
    private volatile bool done;
    private volatile float progress;
    private string? error;
    private byte[] bytes = [];
    private long mostBytes;

    private Transfer(string address, bool hasBody) => (Address, sentShare) = (address, hasBody ? BodyShare : 0);

    public string Address { get; }

    public bool IsDone => done;

    /// <summary>The status of the reply, such as 404; 0 when none has come.</summary>
    public int Status { get; private set; }

    /// <summary>From 0 to 1; it grows as soon as bytes move, in either direction.</summary>
    public float Progress => progress;

    /// <summary>What went wrong, or null. To be read when the transfer is done.</summary>
    public string? Error => done ? error : null;

    /// <summary>Whether the server's certificate is not trusted here, or not valid at the date of this machine.</summary>
    public bool IsDistrusted { get; private set; }

    /// <summary>The reply; if it broke off, what had come of it.</summary>
    public byte[] Bytes => done ? bytes : [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <param name="limit">Seconds of real time after which it ends as failed.</param>
    /// <param name="mostBytes">A longer reply is not read.</param>
    /// <param name="start">The first byte to ask for. A server that can do this answers with status 206, others send the whole.</param>
    public static Transfer Get(string address, float limit = 300, long mostBytes = long.MaxValue, long start = 0) => Begin(
        HttpMethod.Get, address, null, start == 0 ? null : new Dictionary<string, string> { ["Range"] = $"bytes={start}-" }, limit,
        mostBytes);

    public static Transfer Post(string address, byte[] body, IReadOnlyDictionary<string, string> headers, float limit = 45) =>
        Begin(HttpMethod.Post, address, body, headers, limit);

    /// <summary>Cancels the transfer; its reply is thrown away.</summary>
    public void Drop() => drop.Cancel();

    /// <summary>Cancels a transfer that gets no further, and has the next ones make new connections.</summary>
    public void DropLine()
    {
        Drop();
        if (client == line)
            Renew();
    }

    /// <summary>
    /// Has the next transfers make new connections: after a change of network, all that were open are dead, and nothing tells so.
    /// </summary>
    public static void Renew() => client = MakeClient();

    /// <summary>Sends all requests through another handler, so that a test can interrupt the connection; null is the network.</summary>
    public static void Route(HttpMessageHandler? handler)
    {
        detour = handler;
        Renew();
    }

    private static Transfer Begin(
        HttpMethod method, string address, byte[]? body, IReadOnlyDictionary<string, string>? headers, float limit,
        long mostBytes = long.MaxValue)
    {
        Transfer transfer = new(address, body != null) { mostBytes = mostBytes };
        HttpRequestMessage request = new(method, Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) ? uri : null);
        if (body != null)
            request.Content = new MeasuredContent(body, share => transfer.progress = Math.Max(transfer.progress, share * BodyShare));
        foreach ((string name, string value) in headers ?? new Dictionary<string, string>())
        {
            if (request.Content?.Headers.TryAddWithoutValidation(name, value) != true)
                request.Headers.TryAddWithoutValidation(name, value);
        }
        transfer.drop.CancelAfter(TimeSpan.FromSeconds(limit));
        BackgroundWork.Run(() => transfer.Run(request));
        return transfer;
    }

    private static HttpClient MakeClient() => new(detour ?? new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.None,
        ConnectTimeout = TimeSpan.FromSeconds(15),
        UseProxy = false,
    }, disposeHandler: false)
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private async Task Run(HttpRequestMessage request)
    {
        try
        {
            if (request.RequestUri is null)
                throw new HttpRequestException("The address is not valid.");
            using HttpResponseMessage reply = await line.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, drop.Token);
            Status = (int)reply.StatusCode;
            progress = ShareWith(0);
            await Read(reply.Content);
            if (!reply.IsSuccessStatusCode)
                error = $"{Status} {reply.ReasonPhrase}";
        }
        catch (Exception problem)
        {
            // Only the innermost says what is wrong with a certificate.
            Exception cause = problem.GetBaseException();
            IsDistrusted = cause is AuthenticationException;
            error = drop.IsCancellationRequested ? "The request took too long or was given up." : cause.Message;
        }
        finally
        {
            request.Dispose();
            if (error is null)
                progress = 1;
            done = true;
        }
    }

    private float ShareWith(float body) => sentShare + (1 - sentShare) * (HeadShare + (1 - HeadShare) * body);

    private async Task Read(HttpContent content)
    {
        await using Stream stream = await content.ReadAsStreamAsync(drop.Token);
        long whole = content.Headers.ContentLength ?? 0;
        using MemoryStream memory = new((int)Math.Clamp(whole, 0, 64 << 20));
        byte[] buffer = new byte[64 << 10];
        try
        {
            for (int read; (read = await stream.ReadAsync(buffer, drop.Token)) > 0;)
            {
                memory.Write(buffer, 0, read);
                if (memory.Length > mostBytes)
                    throw new HttpRequestException("The reply is too long.");
                if (whole > 0)
                    progress = ShareWith(Math.Min(1, memory.Length / (float)whole));
            }
            if (whole > memory.Length)
                throw new HttpRequestException("The reply was cut off.");
        }
        finally
        {
            bytes = memory.ToArray();
        }
    }

    /// <summary>A body that tells how much of it is sent.</summary>
    private sealed class MeasuredContent(byte[] body, Action<float> sent) : HttpContent
    {
        private const int Piece = 32 << 10;

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            for (int start = 0; start < body.Length; start += Piece)
            {
                int length = Math.Min(Piece, body.Length - start);
                await stream.WriteAsync(body.AsMemory(start, length));
                sent(Math.Max(0, start + length - Buffered) / (float)body.Length);
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            length = body.Length;
            return true;
        }
    }
}
