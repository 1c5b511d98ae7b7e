using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>
/// The picture of a unit, wherever units are shown: the player's own figure as it looks now, all other units as they were drawn.
/// </summary>
public class MyUnitSprite : Picture
{
    private const int ShownHeight = 680, HighestWhole = 600;
    private const float Finest = 1.5f;

    private static readonly Vector2 FigureSize = new(784, 800);

    private Sitting? drawing;

    /// <summary>The drawing of a figure on another thread.</summary>
    private sealed class Sitting
    {
        public volatile Texture? Picture;
    }

    /// <summary>Whether the picture shows head and shoulders, and keeps the size that it was given.</summary>
    public bool IsSmallCard { get; init; }

    /// <summary>The number of the picture that is shown.</summary>
    public int ID { get; private set; } = -1;

    /// <param name="isImgID">Whether the number is that of a picture, not of a unit.</param>
    public void Setup(int unitID, bool isImgID)
    {
        Clear();
        if ((isImgID ? unitID : ClientData.GetUnitData(unitID)?.image) is not { } image)
            return;
        ID = image;
        if (ID < 0)
            return;
        Texture = FileManager.LoadAsset<Texture>(IsSmallCard ? $"Unit/Image/small/s{ID}" : $"Unit/Image/{ID}");
        if (Texture != null && !IsSmallCard)
            Size = SizeOf(Texture.Width, Texture.Height);
        Color = Color.White;
    }

    public void Setup(AvatarObject? AO)
    {
        if (AO is null)
            return;
        CharactorGen look = new();
        look.Setup(AO);
        Setup(look);
    }

    /// <summary>Shows a unit; a main unit has the look that its player chose.</summary>
    public void Setup(int unitID, bool isImgID, AvatarObject? AO)
    {
        if (UnitDataObject.IsMyMainUnit(unitID))
            Setup(AO);
        else
            Setup(unitID, isImgID);
    }

    /// <summary>Draws a figure on another thread; the former picture stays until the new one is ready.</summary>
    public void Setup(CharactorGen look)
    {
        if (AvatarPortrait.Draw(look, IsSmallCard) is not { } figure)
        {
            Clear();
            return;
        }
        if (!IsSmallCard)
            Size = FigureSize;
        // Drawn at the resolution at which it is shown, since a finer one would only take longer.
        Vector2 pixels = IsSmallCard ? new Vector2(figure.Size.Width, figure.Size.Height) : FigureSize * Math.Min(Screen.Scale, Finest);
        Sitting sitting = drawing = new Sitting();
        BackgroundWork.Run(() =>
        {
            sitting.Picture = figure.ToTexture("figure", (int)pixels.X, (int)pixels.Y);
            return Task.CompletedTask;
        });
        Color = Color.White;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (drawing?.Picture is not { } done)
            return;
        (Texture, drawing) = (done, null);
    }

    public void Clear() => (Texture, drawing) = (null, null);

    /// <summary>Darkens or fades the picture, more with each call, until another one is set up.</summary>
    public void SetColor(Color color) => Color *= color;

    /// <summary>The size at which a picture is shown. High ones are stored at half their width.</summary>
    public static Vector2 SizeOf(int width, int height)
    {
        float scale = ShownHeight / (float)height;
        return new Vector2((int)(scale * width * (height > HighestWhole ? 2 : 1)), (int)(scale * height));
    }
}
