using Vellmarch.Client.Web;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>A banner of a current event: a picture with a few words, which leads to its page.</summary>
public sealed class ActivityCard : Button
{
    private readonly Picture banner = new() { Fit = PictureFit.Cover };
    private readonly Label contentLabel = new()
    {
        Style = Lettering.PageTitle.At(36).In(Palette.Paper).Outlined(), Wraps = true, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private ActivityInfo? bannerData;

    public ActivityCard()
    {
        Clicked = Go;
        Children.Add(banner);
        Children.Add(contentLabel);
    }

    /// <param name="number">The number of the banner; each has a background of its own.</param>
    public void Setup(ActivityInfo info, int number)
    {
        bannerData = info;
        SpriteName = $"card.ground.{1 + (number + 4) % 6}";
        contentLabel.Text = Label.TextOf(info.content) ?? info.content ?? "";
        (contentLabel.Width, contentLabel.Height, contentLabel.Position) = (Width * 0.6f, Height - 40, new Vector2(-Width / 2 + 28, 0));
        (banner.Width, banner.Height) = (Width, Height);
        banner.Hide();
        if (info.bannerURL is { Length: > 0 } picture)
            DownloadImgManager.ShowImg(picture, banner);
    }

    private void Go()
    {
        if (bannerData?.URL is not { Length: > 0 } url)
            return;
        if (url.StartsWith('/'))
            HomePage.FollowLink(url);
        else
            WebViewPage.OpenActivityDetail(url);
    }
}
