using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>The background and the unit that a player has chosen for their profile. They fill the window behind the page.</summary>
public sealed class ProfileScene : Widget
{
    private const float FigureSize = 610, FigureX = 330;

    private readonly Picture place;
    private readonly MyUnitSprite figure;

    public ProfileScene()
    {
        (Name, Touchable) = ("scene", true);
        Parts.Add(Anchor.Fill());
        Children.Add(place = new Picture { Name = "view", Fit = PictureFit.Cover, Parts = { Anchor.Fill() } });
        Children.Add(new Sprite
        {
            Name = "shade", SpriteName = "fade.up", Color = Palette.Night.Fade(0.55f), Height = 260,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
        });
        Children.Add(new Widget
        {
            Name = "foot", Size = Vector2.Zero, Parts = { new Anchor { Area = AnchorArea.Page, Bottom = new Edge(0) } },
            Children = { (figure = new MyUnitSprite { Name = "figure", Position = new Vector2(FigureX, FigureSize / 2 - 6) }) },
        });
    }

    public void Show(AvatarObject? profile)
    {
        if (profile is null)
        {
            figure.Clear();
            return;
        }
        place.ShowBackground(profile.profileBackground);
        ShowFigure(profile.displayUnit, profile);
    }

    /// <summary>Shows another background, without saving it.</summary>
    public void ShowPlace(string name)
    {
        place.ShowPlace(name);
        place.Alpha = 0;
        place.FadeTo(1, Motion.Page);
    }

    private void ShowFigure(int unit, AvatarObject profile)
    {
        figure.Setup(unit, isImgID: false, profile);
        figure.Scale = FigureSize / Math.Max(figure.Height, 1);
        figure.Position = new Vector2(FigureX + 24, FigureSize / 2 - 6);
        figure.MoveTo(FigureX, FigureSize / 2 - 6, Motion.Page);
    }
}
