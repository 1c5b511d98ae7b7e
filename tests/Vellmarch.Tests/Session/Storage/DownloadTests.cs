using System.Net;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Storage;

public sealed class DownloadTests : ClientTest
{
    /// <summary>Lets the head of each reply through, but nothing of its body.</summary>
    private sealed class NarrowLine : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            HttpResponseMessage reply = new(HttpStatusCode.OK) { Content = new StreamContent(new Silence()) };
            reply.Content.Headers.ContentLength = 1000;
            return Task.FromResult(reply);
        }
    }

    private sealed class Silence : MemoryStream
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default)
        {
            await Task.Delay(Timeout.Infinite, stop);
            return 0;
        }
    }

    [Fact]
    public void A_line_that_brings_no_byte_of_the_file_is_given_up_after_a_minute()
    {
        Transfer.Route(new NarrowLine());
        Routine download = CoroutineHub.GetInstance().StartRoutine(
            LocalDatabase._InitialDownload("http://x/clientData.zip", new Reply<string> { IsFailed = false, Result = "digest" }));
        float seconds = 0;
        for (; !download.IsDone && seconds < 200; seconds++)
        {
            BackgroundWork.AwaitAll(TimeSpan.FromMilliseconds(20));
            Loop.Step(1);
        }
        Assert.InRange(seconds, 60, 120);
        Assert.False(LocalDatabase.HasLocalCache);
        Complaints.Take("did not arrive");
    }
}
