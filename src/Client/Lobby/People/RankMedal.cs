namespace Vellmarch.Client.Lobby.People;

/// <summary>A medal with a player's rank.</summary>
public sealed class RankMedal : Sprite
{
    private readonly Label rank;

    public RankMedal(float size)
    {
        (Name, SpriteName, Width, Height) = ("medal", "token.gold.cap", size, size);
        Children.Add(rank = new Label
        {
            Name = "rank", Style = Lettering.Heading.At(size * 0.4f).In(Palette.Rust), Width = size * 0.84f,
            Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, size * 0.07f),
        });
        Children.Add(new Label
        {
            Caption = "GuildRanking", Style = Lettering.Small.At(MathF.Max(14, size * 0.13f)).In(Palette.Rust),
            Position = new Vector2(0, size * -0.245f),
        });
    }

    /// <summary>The rank; 0 for a player without one.</summary>
    public int Rank
    {
        set => rank.Text = value > 0 ? Numbers.Written(value) : Caption.Get("RankOutOfRange");
    }
}
