using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>Everything that a bell can draw, each with its own chance.</summary>
public sealed class OddsPanel : LobbyPanel
{
    private const float Inside = 1080, IconSize = 64, Step = 82, NameRoom = 24, HeadHeight = 32, RowGap = 8;
    private const int PerLine = 13;

    private readonly Widget content = new() { Name = "all" };
    private Label title = null!, featuredHint = null!;
    private ScrollList list = null!;

    public override string URL => "/oddspanel/";

    public void Show(Bell bell)
    {
        title.Text = Caption.Get("Bell_whoComes", bell.Name);
        featuredHint.Text = bell.Featured.Count > 0 ? Caption.Get("Bell_featured") : "";
        content.Object.DestroyChildren();
        float y = 0;
        foreach (Chance chance in bell.Chances)
            y = AddChance(bell, chance, y);
        (content.Width, content.Height) = (Inside, -y);
        list.View.ResetPosition();
        UIFrameManager.GoURL(URL);
    }

    protected override Panel BuildWindow()
    {
        content.Pivot = Pivot.TopLeft;
        return new PaperPanel
        {
            Name = "odds", Width = Inside + 70, Height = 640,
            Children =
            {
                (title = new Label
                {
                    Name = "title", Style = Lettering.Heading.At(30), Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 282),
                }),
                (featuredHint = new Label
                {
                    Name = "hint", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 252),
                }),
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", Position = new Vector2(Inside / 2 - 8, 276),
                    Clicked = Cancel,
                },
                (list = new ScrollList
                {
                    Width = Inside + 18, Height = 524, Ground = Palette.Cream, Position = new Vector2(8, -30), Items = { content },
                }),
            },
        };
    }

    private float AddChance(Bell bell, Chance chance, float y)
    {
        CommonlyObject[] featured = [.. chance.Who.Where(one => one.type == "unit" && bell.Featured.Contains(one.id))];
        Stars stars = new() { StarSize = 26, Lit = chance.Rarity, Pivot = Pivot.Left, Position = new Vector2(4, y - HeadHeight / 2) };
        content.Children.Add(chance.Rarity > 0 ? stars : new Label
        {
            Caption = "Bell_goods", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(4, y - HeadHeight / 2),
        });
        content.Children.Add(new Label
        {
            Name = "together", Text = Caption.Get("Bell_together", ChanceRow.Written(chance.Share)), Style = Lettering.Strong,
            Pivot = Pivot.Left, Position = new Vector2(chance.Rarity > 0 ? stars.Width + 18 : 90, y - HeadHeight / 2),
        });
        y -= HeadHeight;
        int place = 0;
        foreach (CommonlyObject one in chance.Who.OrderByDescending(featured.Contains))
        {
            bool isFeatured = featured.Contains(one);
            float forFeatured = chance.Share / (float)LotteryDraws.FeaturedOneIn;
            float share = featured.Length == 0 ? chance.Share / (float)chance.Who.Count
                : isFeatured ? forFeatured / featured.Length : (chance.Share - forFeatured) / (chance.Who.Count - featured.Length);
            Vector2 middle = new(IconSize / 2 + 4 + place % PerLine * Step, y - IconSize / 2 - place / PerLine * (IconSize + NameRoom));
            GoodsIcon icon = new()
            {
                Name = $"{one.type} {one.id}", Width = IconSize, Height = IconSize,
                Position = middle, IsChosen = isFeatured,
            };
            icon.Setup(one);
            content.Children.Add(icon);
            content.Children.Add(new Label
            {
                Text = ChanceRow.Written(share), Style = isFeatured ? Lettering.Label.In(Palette.Brick) : Lettering.Small,
                Position = middle - new Vector2(0, IconSize / 2 + 11),
            });
            place++;
        }
        return y - ((place - 1) / PerLine + 1) * (IconSize + NameRoom) - RowGap;
    }
}
