using Vellmarch.Client.Lobby.People;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>An entry of the list of backgrounds: a small picture with its name.</summary>
public sealed class BackgroundCard : Button
{
    public const float CardWidth = 248, CardHeight = 148;
    private const float Rim = 6;

    private readonly Picture picture;
    private readonly Label title;
    private readonly Ribbon mark;
    private bool isChosen;

    public BackgroundCard()
    {
        (Width, Height, Reacts) = (CardWidth, CardHeight, false);
        Children.Add(picture = new Picture
        {
            Name = "picture", Fit = PictureFit.Cover, Width = CardWidth - 2 * Rim, Height = CardHeight - 2 * Rim,
        });
        Children.Add(new Sprite
        {
            SpriteName = "fade.up", Color = Palette.Night.Fade(0.8f), Width = CardWidth - 2 * Rim, Height = 50,
            Position = new Vector2(0, 25 + Rim - CardHeight / 2),
        });
        Children.Add(new Sprite { SpriteName = "frame", Width = CardWidth, Height = CardHeight });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Button.At(18).In(Palette.Paper).Outlined(), Width = CardWidth - 30,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 24 - CardHeight / 2),
        });
        Children.Add(mark = new Ribbon
        {
            Name = "now", Caption = "Profile_now", Height = 24, Position = new Vector2(0, CardHeight / 2 - 14),
        });
    }

    public static string CaptionOf(UserProfileBackgroundObject place) => $"profile_background_{place.id}";

    public void Show(UserProfileBackgroundObject place, bool chosen, bool isKept)
    {
        (Name, title.Caption) = ($"theme_{place.id}", CaptionOf(place));
        picture.ShowPlace(place.bundleAsset ?? "");
        Change(ref isChosen, chosen);
        mark.SetShown(isKept);
    }

    protected override void Paint(Pen pen)
    {
        if (isChosen || Hover > 0)
            pen.Sprite("card.chosen", Box.Inset(-2), Tint.Alpha(isChosen ? 1 : Hover * 0.6f));
    }
}
