using Vellmarch.Skin.Painting;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>An entry of the library. Units that the player has not met yet are only shapes.</summary>
public sealed class LibraryCard : PortraitCard
{
    private readonly Widget fog;
    private readonly Picture shape;

    public LibraryCard()
    {
        Children.Add(fog = new Widget
        {
            Name = "fog", Size = Vector2.Zero,
            Children =
            {
                (shape = new Picture
                {
                    Name = "shape", Fit = PictureFit.Cover, Size = Size - new Vector2(2 * Cards.FrameWidth),
                    Color = Palette.Night.Fade(0.62f),
                }),
                new Label
                {
                    Name = "question", Text = "?", Style = Lettering.Heading.At(58).In(Palette.Mist).Outlined(),
                    Position = new Vector2(0, 14),
                },
                new Label
                {
                    Name = "not met", Caption = "Library_notMet", Style = Lettering.Small.At(14).In(Palette.Mist).Outlined(1.5f),
                    Position = new Vector2(0, -62),
                },
            },
        });
    }

    public void Show(UnitDataObject row, bool isMet)
    {
        Name = $"unit {row.id}";
        fog.SetShown(!isMet);
        if (!isMet)
        {
            (Portrait, UnitName, LevelText, SpriteName, Stars, Family, Element) = (null, "", "", "", 0, 0, -1);
            LateAsset.Forget(this);
            LateAsset.Show<Texture>(shape, $"Unit/Image/{row.image}", photo => shape.Texture = photo);
            return;
        }
        this.ShowFace(row.id, owner: null);
        (UnitName, LevelText, Stars) = (Caption.GetUnitName(row.id), "", row.rare);
        (Element, Family) = (row.element, row.GetCluster());
    }
}
