using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Vellmarch.Engine.Net;

namespace Vellmarch.Tests.Engine.Net;

public sealed class TransferTests : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public TransferTests() => listener.Start();

    private string Address => $"http://{listener.LocalEndpoint}/";

    public void Dispose() => listener.Dispose();

    /// <summary>Reads one request and answers with exactly this text.</summary>
    private async Task<(string Request, TcpClient Line)> Answer(string words, int expected = 0)
    {
        TcpClient line = await listener.AcceptTcpClientAsync();
        byte[] buffer = new byte[1 << 20];
        int length = 0, head = -1;
        while (head < 0 || length < head + 4 + expected)
        {
            length += await line.GetStream().ReadAsync(buffer.AsMemory(length));
            head = buffer.AsSpan(0, length).IndexOf("\r\n\r\n"u8);
        }
        await line.GetStream().WriteAsync(Encoding.ASCII.GetBytes(words));
        return (Encoding.ASCII.GetString(buffer, 0, length), line);
    }

    private static void Await(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 5000));

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngold", null, "gold")]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone", "404 Not Found", "none")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ngold", "", "gold")]
    [InlineData("this is no HTTP", "", "")]
    public async Task What_went_wrong_stands_in_the_error(string reply, string? error, string text)
    {
        Transfer transfer = Transfer.Get(Address);
        (await Answer(reply)).Line.Dispose();
        Await(() => transfer.IsDone);
        Assert.Equal(text, transfer.Text);
        if (error == "")
            Assert.NotEmpty(transfer.Error!);
        else
            Assert.Equal(error, transfer.Error);
    }

    [Fact]
    public async Task Progress_grows_with_the_bytes_and_a_dropped_transfer_ends()
    {
        byte[] body = new byte[300_000];
        Transfer transfer = Transfer.Post(Address, body, new Dictionary<string, string>
        {
            ["X-Key"] = "abc", ["Content-Type"] = "application/json",
        });
        (string request, TcpClient line) = await Answer("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n", body.Length);
        Assert.Contains("X-Key: abc\r\n", request);
        Assert.Contains("Content-Type: application/json\r\n", request);
        Await(() => transfer.Progress > 0.5f);
        await line.GetStream().WriteAsync(new byte[50]);
        Await(() => transfer.Progress is > 0.7f and < 1);
        Assert.False(transfer.IsDone);
        transfer.Drop();
        Await(() => transfer.IsDone);
        Assert.NotNull(transfer.Error);
        Assert.Equal(50, transfer.Bytes.Length);
        line.Dispose();
    }

    [Fact]
    public async Task A_certificate_that_nobody_trusts_is_named()
    {
        using RSA key = RSA.Create(2048);
        CertificateRequest request = new("CN=play.example", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using X509Certificate2 made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // Windows serves no certificate whose key has never been in a file.
        using X509Certificate2 own = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
        Transfer transfer = Transfer.Get($"https://{listener.LocalEndpoint}/");
        using TcpClient line = await listener.AcceptTcpClientAsync();
        await using SslStream secure = new(line.GetStream());
        await Record.ExceptionAsync(() => secure.AuthenticateAsServerAsync(own));
        Await(() => transfer.IsDone);
        Assert.True(transfer.IsDistrusted);
        Assert.Contains("certificate", transfer.Error);
    }

    [Fact]
    public void Nobody_there_and_no_address_at_all_are_errors_too()
    {
        string address = Address;
        listener.Stop();
        Transfer[] transfers = [Transfer.Get(address), Transfer.Get("not an address"), Transfer.Get("")];
        Await(() => transfers.All(transfer => transfer.IsDone));
        Assert.All(transfers, transfer => Assert.NotEmpty(transfer.Error!));
    }
}
