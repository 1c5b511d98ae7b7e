using System.Globalization;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The bonuses that a legion's commanders give to each kind of troops.</summary>
public sealed class CorpsBuffStatusPanel : Widget
{
    private readonly int[] buffs = new int[WarSigns.Clusters.Length];

    public CorpsBuffStatusPanel() => (Width, Height) = (644, 50);

    public void Setup(int teamIndex)
    {
        for (int i = 0; i < buffs.Length; i++)
            buffs[i] = ClientData.instance.userData?.GetCorpsBuff(teamIndex, WarSigns.Clusters[i]) ?? 0;
        Repaint();
    }

    protected override void Paint(Engine.Interface.Drawing.Ui ui)
    {
        for (int i = 0; i < buffs.Length; i++)
        {
            Box place = Box.Column(i, buffs.Length, 8);
            ui.Sprite("well.paper", place);
            ui.Icon(WarSigns.OfTroops(WarSigns.Clusters[i]), new Vector2(place.Left + 26, place.Center.Y), 28, Palette.Bronze);
            ui.Text(Caption.GetCorpsClusterName(WarSigns.Clusters[i]), place.SkipLeft(48).Move(0, 10), Lettering.Small);
            ui.Text(
                buffs[i].ToString("+0;-0;+0", CultureInfo.InvariantCulture), place.SkipLeft(48).Move(0, -9),
                Lettering.Number.In(buffs[i] < 0 ? Palette.Brick : Palette.Ink));
        }
    }
}
