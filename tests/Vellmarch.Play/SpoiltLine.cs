using System.Net;

namespace Vellmarch.Tests.Play;

/// <summary>Faults that can happen to a request and its reply.</summary>
public enum Trouble
{
    NotSent,
    Refused,

    /// <summary>The server carries out the request, but the reply is lost.</summary>
    Unheard,
    Garbled,
    Halved,
    Empty,

    /// <summary>The reply does not arrive before the client gives up waiting.</summary>
    Late,

    /// <summary>The server is not able to carry out the request.</summary>
    Failed,

    /// <summary>The server has forgotten the session.</summary>
    Expired,

    /// <summary>The server was restarted.</summary>
    Restarted,
}

/// <summary>Makes the first request of each kind fail, or all of them.</summary>
internal sealed class SpoiltLine(Trouble trouble) : DelegatingHandler(new SocketsHttpHandler())
{
    public HashSet<string> Spoilt { get; } = [];

    /// <summary>Selects the requests that may fail, by their path.</summary>
    public Func<string, bool> Spoils { get; init; } = static _ => true;

    /// <summary>Whether requests fail again when they are repeated.</summary>
    public bool IsLasting { get; init; }

    /// <summary>Ends the session or restarts the server before a request is sent.</summary>
    public Func<Task> Before { get; init; } = static () => Task.CompletedTask;

    /// <summary>Receives true when the wait for a late reply begins, and false when it ends.</summary>
    public Action<bool> GoesOn { get; init; } = static _ => { };

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        string path = request.RequestUri!.AbsolutePath;
        bool isSpoilt;
        lock (Spoilt)
            isSpoilt = Spoils(path) && (Spoilt.Add(path) || IsLasting);
        if (!isSpoilt)
            return await base.SendAsync(request, stop);
        if (trouble == Trouble.NotSent)
            throw new HttpRequestException("cut");
        if (trouble == Trouble.Refused)
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
        if (trouble == Trouble.Failed)
            return Answer("""{"result":null,"code":"1","error":"error_Server"}"""u8.ToArray());
        if (trouble is Trouble.Expired or Trouble.Restarted)
        {
            await Before();
            return await base.SendAsync(request, stop);
        }
        using HttpResponseMessage reply = await base.SendAsync(request, stop);
        byte[] bytes = await reply.Content.ReadAsByteArrayAsync(stop);
        if (trouble == Trouble.Late)
        {
            GoesOn(true);
            try
            {
                await Task.Delay(Timeout.Infinite, stop);
            }
            finally
            {
                GoesOn(false);
            }
        }
        return trouble switch
        {
            Trouble.Garbled => Answer([.. bytes.Select(static letter => (byte)(letter ^ 1))]),
            Trouble.Halved => Answer(bytes[..(bytes.Length / 2)]),
            Trouble.Empty => Answer([]),
            _ => throw new HttpRequestException("cut"),
        };
    }

    private static HttpResponseMessage Answer(byte[] bytes) => new(HttpStatusCode.OK) { Content = new ByteArrayContent(bytes) };
}
