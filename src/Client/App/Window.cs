using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.App;

/// <summary>Shows the current step while the player waits: a line of text, and the progress.</summary>
public class Window : Panel
{
    private const float Grow = 0.21f, ClosingTime = 0.4f, SheetWidth = 560, SheetHeight = 96, ViewHeight = 300, Border = 10;
    private const float slideshowTime = 10;

    private readonly Label titleLabel, label;
    private readonly GlassBar progressBar;
    private readonly Picture? comic;
    private bool closing;

    /// <param name="isSlideshow">Shows pictures above the text, for long waits.</param>
    public Window(bool isSlideshow = false)
    {
        (Width, Height) = (SheetWidth, SheetHeight);
        if (isSlideshow)
        {
            Children.Add(new GlassPanel
            {
                Name = "view", Width = SheetWidth, Height = ViewHeight + 2 * Border,
                Position = new Vector2(0, (SheetHeight + ViewHeight) / 2 + 2 * Border),
                Children = { (comic = new Picture { Width = SheetWidth - 2 * Border, Height = ViewHeight, Fit = PictureFit.Cover }) },
            });
        }
        Children.Add(new GlassPanel
        {
            Name = "window", Width = Width, Height = Height,
            Children =
            {
                (titleLabel = new Label
                {
                    Name = "title", Style = Lettering.Subheading.In(Palette.Gleam), Width = 500, Position = new Vector2(0, 30),
                }),
                (label = new Label
                {
                    Name = "text", Style = Lettering.Strong.In(Palette.Paper), Width = 510, Height = 48, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f),
                }),
                (progressBar = new GlassBar { Name = "progress", Width = 480, Position = new Vector2(0, -32) }),
            },
        });
        Object.Active = false;
    }

    public string Text => label.Text;

    public void Open()
    {
        if (!comic)
            ButtonSFX.Tip();
        bool wasClosing = closing;
        closing = false;
        Tween.Stop(this, "closing");
        progressBar.Hide();
        if (Object.ActiveInScene && !wasClosing)
            return;
        this.Show();
        Object.LocalScale = new Vector3(1, 0.1f, 1);
        this.ScaleTo(Vector2.One, Grow).With(Ease.OutCubic);
        this.FadeTo(1, Grow);
        if (comic)
            StartRoutine("slideshow", SlideshowComic(comic));
    }

    public void Title(string title)
    {
        titleLabel.Text = title;
        progressBar.Value = 0;
    }

    /// <param name="progress">From 0 to 1; with any other value the bar is hidden.</param>
    public void Message(string msg, float progress = -1)
    {
        label.Text = msg;
        bool known = progress is >= 0 and <= 1;
        progressBar.SetShown(known);
        if (known)
            progressBar.Value = progress;
        label.Position = new Vector2(0, known ? 8 : titleLabel.Text == "" ? 0 : -8);
    }

    public void Close()
    {
        if (closing)
            return;
        closing = Object.ActiveInScene;
        if (!closing)
            return;
        if (!comic)
            this.ScaleTo(new Vector2(1, 0), Grow).With(Ease.OutCubic);
        this.FadeTo(0, Grow);
        Tween.After(this, "closing", ClosingTime, () =>
        {
            closing = false;
            this.Hide();
        });
    }

    /// <summary>The loading pictures in turn; until there are any, the one that came with the game.</summary>
    private static IEnumerator SlideshowComic(Picture comic)
    {
        comic.Texture = FileManager.LoadAsset<Texture>(LoadingScrComic.defaultComicName);
        if (!Json.TryRead(FileManager.LoadText("StaticData/WebImgList.txt"), out WebImgList? list)
            || list.imgs is not { Length: > 0 } imgList)
            yield break;
        for (int index = 0; ; index = (index + 1) % imgList.Length)
        {
            ClientData.Tables.loadScrCache.GetCachedImg(comic, imgList[index].url ?? "");
            yield return Wait.Seconds(slideshowTime);
        }
    }
}
