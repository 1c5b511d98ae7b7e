namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The sign over a building in the yard, with its level. It draws attention while a gift can be collected there.</summary>
public sealed class KnightsBuildingCard : RoundButton
{
    private readonly Label level;
    private readonly CountBadge news;

    public KnightsBuildingCard()
    {
        Diameter = 44;
        Children.Add(new Sprite
        {
            Name = "level", SpriteName = "badge.level", Width = 30, Height = 20, Position = new Vector2(0, -27),
            Children = { (level = new Label { Style = Lettering.Strong.At(14).In(Palette.Gleam) }) },
        });
        Children.Add(news = new CountBadge { Name = "news", Text = "!", Position = new Vector2(19, 20) });
    }

    /// <summary>The plot in the yard.</summary>
    public required DrawnMap.Place Place
    {
        get;
        init => (field, Icon) = (value, value.icon);
    }

    /// <summary>The kind of building.</summary>
    public int Building => Place.id;

    /// <param name="isWaiting">Whether a gift can be collected.</param>
    public void Show(int level, bool isChosen, bool isWaiting)
    {
        this.level.Text = $"{level}";
        (Enamel, Invites, news.Count) = (isChosen ? Enamel.Gold : Enamel.Teal, isWaiting && !isChosen, isWaiting ? 1 : 0);
    }
}
