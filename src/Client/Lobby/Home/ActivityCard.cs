using Vellmarch.Client.Web;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>A banner of a current event: a picture with a few words, which leads to its page.</summary>
public sealed class ActivityCard : Button
{
    private const float Margin = 12;

    private readonly Picture banner = new() { Fit = PictureFit.Cover };
    private readonly Label contentLabel = new()
    {
        Style = Lettering.PageTitle.At(30).In(Palette.Paper).Outlined(), Wraps = true, Align = new Vector2(0, 0), Pivot = Pivot.BottomLeft,
    };
    private readonly Sprite shade = new() { Name = "shade", SpriteName = "fade.up", Color = Palette.Night.Fade(0.75f) };
    private ActivityInfo? bannerData;

    public ActivityCard()
    {
        Clicked = Go;
        Children.Add([banner, shade, contentLabel]);
    }

    /// <param name="number">The number of the banner; each has a background of its own.</param>
    public void Setup(ActivityInfo info, int number)
    {
        bannerData = info;
        SpriteName = $"card.ground.{1 + (number + 4) % 6}";
        contentLabel.Text = Label.TextOf(info.content) ?? info.content ?? "";
        (contentLabel.Width, contentLabel.Height) = (Width - 2 * Margin, Height - 2 * Margin);
        contentLabel.Position = new Vector2(Margin - Width / 2, Margin - Height / 2);
        (shade.Width, shade.Height, shade.Position) = (Width, Height * 0.7f, new Vector2(0, -Height * 0.15f));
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
            WebViewPage.OpenActivityDetail(bannerData.AppendUID ? url + ClientData.instance.userData?.UID : url);
    }
}
