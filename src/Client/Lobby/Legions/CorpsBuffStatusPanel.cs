using System.Globalization;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The bonuses that a legion's commanders give to each kind of troops.</summary>
public sealed class CorpsBuffStatusPanel : Widget
{
    private int legion;
    private readonly int[] buffs = new int[WarSigns.Clusters.Length];

    public CorpsBuffStatusPanel()
    {
        (Width, Height, Touchable) = (644, 56, true);
        Parts.Add(new Explains(() => new GoodsDetails(Caption.Get("Legion_buffs"), "", WhereFrom())));
    }

    public void Setup(int teamIndex)
    {
        legion = teamIndex;
        for (int i = 0; i < buffs.Length; i++)
            buffs[i] = ClientData.instance.userData?.GetCorpsBuff(teamIndex, WarSigns.Clusters[i]) ?? 0;
        Repaint();
    }

    /// <summary>The part of each unit, with the kinds of troops to which its class adds more.</summary>
    private string WhereFrom()
    {
        ShownUnit[] team = [.. TeamKind.Legion[ClientData.instance.userData, legion].Members.Select(ShownUnit.Own).OfType<ShownUnit>()];
        return team.Length == 0 ? Caption.Get("Legion_buffsNone") : string.Join('\n', team.Select(static who =>
        {
            IEnumerable<string> parts = WarSigns.Clusters.Select(cluster => (cluster, Strength: Troops.GetCorpsBuff([who.Id], cluster)))
                .GroupBy(static part => part.Strength)
                .Select(
                    static equal =>
                        $"{Signed(equal.Key)} {string.Join(", ", equal.Select(static part => Caption.GetCorpsClusterName(part.cluster)))}");
            return $"{who.Name}: {string.Join("; ", parts)}";
        }));
    }

    private static string Signed(int strength) => strength.ToString("+0;-0;+0", CultureInfo.InvariantCulture);

    protected override void Paint(Pen pen)
    {
        for (int i = 0; i < buffs.Length; i++)
        {
            Box place = Box.Column(i, buffs.Length, 8);
            pen.Sprite("well.paper", place);
            pen.Icon(WarSigns.OfTroops(WarSigns.Clusters[i]), new Vector2(place.Left + 26, place.Center.Y), 28, Palette.Bronze);
            pen.Text(Caption.GetCorpsClusterName(WarSigns.Clusters[i]), place.SkipLeft(48).Move(0, 13), Lettering.Small);
            pen.Text(
                Signed(buffs[i]), place.SkipLeft(48).Move(0, -12),
                Lettering.Number.In(buffs[i] < 0 ? Palette.Brick : Palette.Ink));
        }
    }
}
