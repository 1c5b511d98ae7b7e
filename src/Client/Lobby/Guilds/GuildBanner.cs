using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The banner of a guild: a unit's face on cloth in the colour of its element. It hangs from its upper end.</summary>
public sealed class GuildBanner : Widget
{
    private const float Rod = 0.12f, Face = 0.7f;

    /// <summary>The part of a portrait that shows the face.</summary>
    private static readonly PixelRect FacePart = new(0.14f, 0.04f, 0.86f, 0.76f);

    private Texture? portrait;
    private Color cloth = Palette.Wheat;

    public GuildBanner() => (Width, Height, Pivot) = (120, 168, Pivot.Top);

    /// <summary>The colour of a side in a war; null for the colour of the unit's element.</summary>
    public Color? Side { get; init; }

    /// <param name="unitID">The unit on the banner; below 0 for a guild without one.</param>
    public void Show(int unitID)
    {
        cloth = Side ?? (unitID < 0 ? Palette.Wheat : Palette.OfElement(ClientData.GetUnitData(unitID)?.element ?? 0));
        Change(ref portrait, null);
        if (unitID >= 0)
            GoodsPictures.ShowPhoto(this, unitID, owner: null, photo => Change(ref portrait, photo));
        Repaint();
    }

    protected override void Paint(Pen pen)
    {
        float rod = Width * Rod, side = Width * Face;
        pen.Sprite("banner.cloth", Box.Inset(rod * 0.6f, 0).SkipTop(rod / 2), cloth);
        pen.Sprite("banner.rod", Box.TakeTop(rod));
        Box frame = Box.At(Box.Center.X, Box.Top - rod - side / 2 - Width * 0.09f, side, side), inside = frame.Inset(side * 0.05f);
        // The ring has notches at its corners, beyond which nothing may show.
        float notch = side * 0.068f;
        foreach (Box part in (ReadOnlySpan<Box>)[
            inside.Inset(notch, 0), inside.TakeLeft(notch).Inset(0, notch), inside.TakeRight(notch).Inset(0, notch)])
        {
            pen.Fill(part, Palette.Cream);
            if (portrait is not null)
                pen.Texture(portrait, part, FaceIn(part, inside), Tint.None);
        }
        if (portrait is null)
            pen.Icon("Help", frame.Center, side * 0.5f, Palette.Wheat);
        pen.Sprite("banner.ring", frame);
    }

    /// <summary>What a part of the picture's room shows of the portrait.</summary>
    private static PixelRect FaceIn(Box part, Box whole) => new(
        FacePart.Left + FacePart.Width * (part.Left - whole.Left) / whole.Width,
        FacePart.Top + FacePart.Height * (whole.Top - part.Top) / whole.Height,
        FacePart.Right - FacePart.Width * (whole.Right - part.Right) / whole.Width,
        FacePart.Bottom - FacePart.Height * (part.Bottom - whole.Bottom) / whole.Height);
}
