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
}

/// <summary>Spoils each kind of request once.</summary>
internal sealed class SpoiltLine(Trouble trouble) : DelegatingHandler(new SocketsHttpHandler())
{
    public HashSet<string> Spoilt { get; } = [];

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        bool isFirst;
        lock (Spoilt)
            isFirst = Spoilt.Add(request.RequestUri!.AbsolutePath);
        if (!isFirst)
            return await base.SendAsync(request, stop);
        if (trouble == Trouble.NotSent)
            throw new HttpRequestException("cut");
        if (trouble == Trouble.Refused)
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
        using HttpResponseMessage reply = await base.SendAsync(request, stop);
        byte[] bytes = await reply.Content.ReadAsByteArrayAsync(stop);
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
