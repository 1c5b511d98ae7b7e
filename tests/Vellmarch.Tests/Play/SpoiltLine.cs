using System.Net;

namespace Vellmarch.Tests.Play;

/// <summary>What can happen to a request and its reply.</summary>
public enum Trouble
{
    NotSent,
    Refused,

    /// <summary>The server has done it, but nobody hears the answer.</summary>
    Unheard,
    Garbled,
    Halved,
    Empty,

    /// <summary>The answer comes when the client has long asked again.</summary>
    Late,

    /// <summary>The server does not know any more who asks.</summary>
    Expired,

    /// <summary>The server was started anew.</summary>
    Restarted,
}

/// <summary>Spoils each kind of request once.</summary>
internal sealed class SpoiltLine(Trouble trouble) : DelegatingHandler(new SocketsHttpHandler())
{
    public HashSet<string> Spoilt { get; } = [];

    /// <summary>Only requests for which it is true are spoilt.</summary>
    public Func<string, bool> Spoils { get; init; } = static _ => true;

    /// <summary>What happens to the server before it hears of a request.</summary>
    public Func<Task> Before { get; init; } = static () => Task.CompletedTask;

    /// <summary>Whether the game goes on while an answer is late.</summary>
    public Action<bool> GoesOn { get; init; } = static _ => { };

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        string path = request.RequestUri!.AbsolutePath;
        bool isFirst;
        lock (Spoilt)
            isFirst = Spoils(path) && Spoilt.Add(path);
        if (!isFirst)
            return await base.SendAsync(request, stop);
        if (trouble == Trouble.NotSent)
            throw new HttpRequestException("cut");
        if (trouble == Trouble.Refused)
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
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
