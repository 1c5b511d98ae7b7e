using System.Net;
using SkiaSharp;
using Vellmarch.Client.Stories;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Storage;

/// <summary>Pictures that are loaded from a server.</summary>
public class PictureTests : ClientTest
{
    private readonly Gallery gallery = new();
    private readonly Picture frame;

    public PictureTests()
    {
        Transfer.Route(gallery);
        frame = Scenes.Active.Add(new Picture());
    }

    /// <summary>Returns a picture as wide as the number in its address; "0" is none. "slow" ones wait for the test's signal.</summary>
    private sealed class Gallery : HttpMessageHandler
    {
        public TaskCompletionSource Slow { get; } = new();

        public List<string> Asked { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            string name = request.RequestUri!.Segments[^1];
            lock (Asked)
                Asked.Add(name);
            if (name.StartsWith("slow", StringComparison.Ordinal))
                await Slow.Task;
            int width = name[^1] - '0';
            return new HttpResponseMessage(HttpStatusCode.OK)
            {
                Content = new ByteArrayContent(width == 0 ? "no picture"u8.ToArray() : Draw(width)),
            };
        }

        private static byte[] Draw(int width)
        {
            using SKBitmap bitmap = new(width, 1);
            return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        }
    }

    private static void Wait(int frames = 20)
    {
        for (int i = 0; i < frames; i++)
        {
            BackgroundWork.AwaitAll(TimeSpan.FromMilliseconds(50));
            Loop.Step(0.1f);
        }
    }

    [Fact]
    public void The_last_picture_asked_for_is_shown_and_kept_for_the_next_start()
    {
        DownloadImgManager.DownloadImg("http://x/slow3", frame);
        DownloadImgManager.DownloadImg("http://x/fast5", frame);
        Wait();
        gallery.Slow.SetResult();
        Wait();
        Assert.Equal(5, frame.Texture!.Width);
        Assert.False(DownloadImgManager.IsDownloading(frame));

        DownloadImgManager.DownloadImg("http://x/bad0", frame);
        Wait();
        Assert.Equal(5, frame.Texture!.Width);
        Assert.Equal(2, Directory.GetFiles(DownloadImgManager.bannerDirectory).Length);

        Loop.Reset();
        Picture later = Scenes.Active.Add(new Picture());
        DownloadImgManager.DownloadImg("http://x/slow3", later);
        Wait();
        Assert.Equal(3, later.Texture!.Width);
        Assert.Equal(["bad0", "fast5", "slow3"], gallery.Asked.Order());
    }

    [Theory]
    [InlineData("/LoadScr/")]
    [InlineData("/")]
    [InlineData("../..")]
    public void Pictures_of_an_old_list_are_deleted_and_nothing_else(string cachePath)
    {
        string folder = Directory.CreateDirectory(Path.Combine(Folders.Data, "LoadScr")).FullName;
        string account = Path.Combine(Folders.Data, "userDataCache"), note = Path.Combine(folder, "note");
        File.WriteAllText(account, "me");
        File.WriteAllText(note, "mine");
        WebImgCache cache = new();
        foreach (string[] names in (string[][])[["a1", "b2"], ["b2", "c0"]])
        {
            cache.Setup(new WebImgList
            {
                cachePath = cachePath, purgeDir = true, imgs = [.. names.Select(name => new WebImgListEntry { url = "http://x/" + name })],
            });
            Finish(cache.DownloadAll());
        }
        Assert.Equal(2, Directory.GetFiles(folder).Length);
        Assert.True(File.Exists(account) && File.Exists(note));
        cache.GetCachedImg(frame);
        Wait();
        Assert.Equal(2, frame.Texture!.Width);
        Assert.Equal(["a1", "b2", "c0"], gallery.Asked);
    }

    /// <summary>Scripts can come from a server, and contain any address.</summary>
    [Fact]
    public void A_story_asks_nobody_for_pictures_but_its_own_server()
    {
        SystemConfig.FolderAddress = "http://own:80/";
        EventMode player = Scenes.Active.Add(new EventMode());
        player.ShowCustomEvent(
        [
            new EventNode { command = "cg", cg = "http://own/near2", preloadCG = "http://own/next3" },
            new EventNode { command = "cg", preloadCG = "http://elsewhere/far4" },
            new EventNode { command = "cg", preloadCG = "file:///far5" },
            new EventNode { message = "Look." },
        ]);
        Wait();
        Assert.Equal(["near2", "next3"], gallery.Asked.Order());
        Assert.Equal(2, player.Object.GetAllBelow<Picture>().Single(static picture => picture.Name == "picture").Texture!.Width);
        SystemConfig.FolderAddress = "";
    }
}
