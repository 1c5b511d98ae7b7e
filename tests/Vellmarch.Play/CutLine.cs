using System.Net;
using System.Net.Sockets;

namespace Vellmarch.Tests.Play;

/// <summary>A way to the server that can be cut, as by a cable or a bad wireless network.</summary>
internal sealed class CutLine : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> open = [];
    private readonly int server;
    private volatile bool isCut;

    /// <param name="server">The port of the server on this machine.</param>
    public CutLine(int server)
    {
        this.server = server;
        listener.Start();
        _ = Accept();
    }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    /// <summary>Ends all connections without a farewell, and takes no new ones.</summary>
    public void Cut()
    {
        isCut = true;
        lock (open)
        {
            foreach (TcpClient end in open)
                end.Client?.Close(0);
            open.Clear();
        }
    }

    public void Mend() => isCut = false;

    public void Dispose()
    {
        Cut();
        listener.Dispose();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
                _ = Carry(await listener.AcceptTcpClientAsync());
        }
        catch (Exception end) when (end is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // The test is over.
        }
    }

    private async Task Carry(TcpClient client)
    {
        using TcpClient one = client, other = new();
        if (isCut)
            return;
        try
        {
            await other.ConnectAsync(IPAddress.Loopback, server);
            lock (open)
                open.AddRange([one, other]);
            await Task.WhenAny(one.GetStream().CopyToAsync(other.GetStream()), other.GetStream().CopyToAsync(one.GetStream()));
        }
        catch (Exception end) when (end is IOException or SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // One side has gone.
        }
    }
}
