using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A model of a legion's formation, with the troops on grass as they stand in battle.</summary>
public sealed class FormationField : LandModel
{
    /// <summary>The cells of the places, by their numbers: three in front, two behind.</summary>
    private static readonly Point[] Places = [new(2, 2), new(3, 2), new(1, 2), new(3, 1), new(1, 1)];

    private static readonly MapPlan Plan = MapSketch.Read(
        "Village", ["11111", "11111", "11111", "11111"], ["*   \"", "     ", "     ", "\"   *"]);

    private const float FadeHeight = 70;

    public FormationField()
    {
        (Pitch, Yaw, Headroom, Foot) = (32, 322, 0.4f, 0);
        Marks.Styles = [new(((Color)Palette.Player).WithAlpha(0.75f))];
    }

    /// <summary>The number of troops that stand in a battle; the others are reserves.</summary>
    public static int Standing => Places.Length;

    /// <summary>Shows the troops of a legion; each place takes the kind that suits it best.</summary>
    public void Show(CorpsOfLegionData legion)
    {
        Dictionary<int, int> places = Marches.Muster(legion);
        Show(Plan, [.. places.Select(entry => Stand(legion.corps![entry.Value], Places[entry.Key]))]);
        foreach (Point place in Places)
            Marks[place.X, place.Y] = 1;
    }

    /// <summary>The lower edge of the land fades away, whatever lies behind the picture.</summary>
    protected override void Paint(Pen pen)
    {
        if (Texture is null || !Texture)
            return;
        float upper = 1 - FadeHeight / Height;
        pen.Texture(Texture, Box.SkipBottom(FadeHeight), new PixelRect(0, 0, 1, upper), Color);
        pen.Texture(Texture, Box.TakeBottom(FadeHeight), new PixelRect(0, upper, 1, 1), new Tint(Color, Color.WithAlpha(0)));
    }

    private static LandFigure Stand(int corps, Point cell) =>
        new(ClientData.GetCorpsData(corps, -1)?.unitID ?? -1, cell.X, cell.Y, Turn: 0);
}
