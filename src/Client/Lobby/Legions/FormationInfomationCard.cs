using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A formation: a small plan, its name, and its benefit or the units that could lead it.</summary>
public sealed class FormationInfomationCard : Slip
{
    private const float PlanWidth = 84, Cell = 19;

    /// <summary>The places in the plan, by their numbers: three in front, two behind.</summary>
    private static readonly Vector2[] Places = [new(0, 0.5f), new(1, 0.5f), new(-1, 0.5f), new(0.5f, -0.5f), new(-0.5f, -0.5f)];

    private readonly Label nameLabel, unlockHintLabel;
    private readonly Sprite lockObject;
    private LegionFormationDataObject? legionFormationDataObject;
    private bool hadFormation;

    public FormationInfomationCard(float width, float height)
    {
        (Width, Height) = (width, height);
        float words = Box.Left + PlanWidth + 8;
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = width - PlanWidth - 50, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(words, Box.Top - 16),
        });
        Children.Add(unlockHintLabel = new Label
        {
            Name = "about", Style = Lettering.Small with { LineHeight = 1.15f }, Width = width - PlanWidth - 22, Height = 40, Wraps = true,
            Pivot = Pivot.TopLeft, Position = new Vector2(words, Box.Top - 28),
        });
        Children.Add(lockObject = new Sprite
        {
            Name = "locked", SpriteName = "icon.Lock", Width = 24, Height = 24, Color = Palette.Brick,
            Position = new Vector2(Box.Right - 22, Box.Top - 20),
        });
    }

    /// <param name="hadFormation">Whether the commanders of the legion can lead it.</param>
    public void Setup(LegionFormationDataObject row, bool hadFormation)
    {
        (legionFormationDataObject, this.hadFormation, Name) = (row, hadFormation, $"formation {row.id}");
        nameLabel.Text = Caption.GetLegionFormationName(row.id);
        unlockHintLabel.Text = hadFormation ? Caption.GetLegionFormationInfo(row.id) : Caption.GetLegionFormationUnitLimit(row.id);
        unlockHintLabel.Color = hadFormation ? Palette.Umber : Palette.Brick;
        lockObject.SetShown(!hadFormation);
        Repaint();
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        Vector2 middle = new(Box.Left + PlanWidth / 2 + 2, Box.Center.Y);
        foreach (LegionFormationDataObjectDetail place in legionFormationDataObject?.formation ?? [])
        {
            if (place.positionIndex >= Places.Length)
                continue;
            Vector2 at = middle + Places[place.positionIndex] * new Vector2(Cell + 5, Cell + 9);
            pen.Icon(
                WarSigns.OfTroops(place.clusterSort?.FirstOrDefault() ?? 0), at, Cell + 2,
                hadFormation ? Palette.Bronze : Palette.Wheat);
        }
    }
}
