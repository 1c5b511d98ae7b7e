using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.People;

/// <summary>A player's rank and value in a ranking. The bar compares the value with that of the first.</summary>
public sealed class RankRow : Widget
{
    public const float RowHeight = 54;
    private const float Face = 44, Beside = 96, NumberRoom = 110;

    private readonly Label rank, name, amount;
    private readonly GoodsFrame face;
    private readonly GlassBar bar;

    public RankRow(float width)
    {
        (Width, Height) = (width, RowHeight);
        float left = -width / 2;
        Children.Add(rank = new Label
        {
            Name = "rank", Style = Lettering.Heading.In(Palette.Umber), Width = 42, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(left + 20, 0),
        });
        Children.Add(face = new GoodsFrame
        {
            Name = "face", Width = Face, Height = Face, Touchable = false, Position = new Vector2(left + 44 + Face / 2, 0),
        });
        Children.Add(name = new Label
        {
            Name = "name", ReadsMarks = false, Width = width - Beside - NumberRoom, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(left + Beside, 11),
        });
        Children.Add(amount = new Label
        {
            Name = "amount", Style = Lettering.Number.At(17), Pivot = Pivot.Right, Position = new Vector2(-left, 11),
        });
        Children.Add(bar = new GlassBar
        {
            Name = "share", Width = width - Beside, Height = 10, Pivot = Pivot.Left, Position = new Vector2(left + Beside, -12),
        });
    }

    public void Show(RankedPlayer one, Liquid liquid)
    {
        bool isOwn = one.Who.Relation == Relation.Self;
        face.ShowLeader(one.Who);
        (rank.Text, amount.Text) = ($"{one.Rank}", Written(one.Amount));
        name.Text = isOwn ? Caption.Get("Rank_you", one.Who.Name) : one.Who.Name;
        name.Style = Lettering.Strong.At(16).In(isOwn ? Palette.Brick : Palette.Ink);
        (bar.Value, bar.Liquid) = (one.Share, liquid);
    }
}

/// <summary>A player in a ranking.</summary>
/// <param name="Share">The player's part of the first one's value, up to 1.</param>
public sealed record RankedPlayer(PlayerInfo Who, int Rank, long Amount, float Share)
{
    /// <summary>Ranks players by their values. Equals share a place.</summary>
    public static RankedPlayer[] Order(IEnumerable<(PlayerInfo Who, long Amount)> players)
    {
        (PlayerInfo Who, long Amount)[] sorted = [.. players.OrderByDescending(static one => one.Amount)];
        float most = Math.Max(1, sorted.FirstOrDefault().Amount);
        return
        [
            .. sorted.Select(one => new RankedPlayer(
                one.Who, 1 + sorted.Count(other => other.Amount > one.Amount), one.Amount, one.Amount / most)),
        ];
    }
}
