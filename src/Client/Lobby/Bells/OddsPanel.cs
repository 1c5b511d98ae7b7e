using Vellmarch.Client.Lobby.Market;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>Everything that a bell can draw, each with its own chance.</summary>
public sealed class OddsPanel : LobbyPanel
{
    private const float Inside = 1140, HeadWidth = 176, IconSize = 70, Step = 107, NameRoom = 46, RowGap = 10, LeastHeight = 96, Top = 16;
    private const int PerLine = 9;

    private readonly Widget content = new() { Name = "all" };
    private Label title = null!, featuredHint = null!;
    private ScrollList list = null!;

    public override string URL => "/oddspanel/";

    public void Show(Bell bell)
    {
        title.Text = Caption.Get("Bell_whoComes", bell.Name);
        featuredHint.Text = Caption.Get("Bell_isHere");
        if (bell.Featured.Count > 0)
            featuredHint.Text =
                $"{Caption.Get("Bell_featured", TimeLeft.Rounded(bell.FeaturedUntil - ClientData.ServerNow))} {featuredHint.Text}";
        content.Object.DestroyChildren();
        float y = -Top;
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

    /// <summary>Adds a row: what is true for all of it once at the left, then everybody with their names.</summary>
    private float AddChance(Bell bell, Chance chance, float y)
    {
        Goods[] featured = [.. chance.Who.Where(one => one.Kind == GoodsKind.Unit && bell.Featured.Contains(one.Id))];
        int others = chance.Who.Count - featured.Length;
        float forFeatured = featured.Length == 0 ? 0 : others == 0 ? chance.Share : chance.Share / (float)LotteryDraws.FeaturedOneIn;
        content.Children.Add(chance.Rarity > 0
            ? new Stars { StarSize = 26, Lit = chance.Rarity, Pivot = Pivot.Left, Position = new Vector2(4, y - 15) }
            : new Label { Caption = "Bell_goods", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(4, y - 15) });
        string share = ChanceRow.Written(chance.Share);
        AddFact("together", chance.Who.Count == 1 ? share : Caption.Get("Bell_together", share), Lettering.Strong, 42);
        if (others > 0 && chance.Who.Count > 1)
            AddFact("each", Caption.Get("Bell_each", ChanceRow.Written((chance.Share - forFeatured) / others)), Lettering.Label, 64);
        int place = 0;
        foreach (Goods one in chance.Who.OrderByDescending(featured.Contains))
        {
            Vector2 middle = new(
                HeadWidth + (place % PerLine + 0.5f) * Step, y - IconSize / 2 - place / PerLine * (IconSize + NameRoom));
            AddOne(one, middle, featured.Contains(one) ? ChanceRow.Written(forFeatured / featured.Length) : "");
            place++;
        }
        return y - Math.Max(LeastHeight, ((place - 1) / PerLine + 1) * (IconSize + NameRoom)) - RowGap;

        void AddFact(string name, string text, TextStyle style, float below) => content.Children.Add(new Label
        {
            Name = name, Text = text, Style = style, Pivot = Pivot.Left, Position = new Vector2(4, y - below),
        });
    }

    /// <param name="own">The chance of somebody who is called by name; "" for all others.</param>
    private void AddOne(Goods one, Vector2 middle, string own)
    {
        GoodsIcon icon = new()
        {
            Name = $"{one.Word} {one.Id}", Width = IconSize, Height = IconSize, Position = middle, IsChosen = own != "",
        };
        icon.Setup(one);
        content.Children.Add(icon);
        content.Children.Add(new Label
        {
            Text = one.Name,
            Style = own != "" ? Lettering.Small.In(Palette.Brick) : Lettering.Small, Width = Step - 2, Height = NameRoom - 4,
            Wraps = true, MaxLines = 2, Align = new Vector2(0.5f, 1), Position = middle - new Vector2(0, (IconSize + NameRoom) / 2),
        });
        if (own != "")
            content.Children.Add(new Ribbon { Text = own, IsGold = true, Height = 22, Position = middle + new Vector2(0, IconSize / 2) });
        if (one.Kind == GoodsKind.Unit && ClientData.instance.userData?.FindCompanion(one.Id, ClientData.Tables.World) is not null)
            content.Children.Add(new Sprite
            {
                Name = "is here", SpriteName = "icon.CheckCircle", Width = 22, Height = 22, Color = Palette.Jade,
                Position = middle + new Vector2(IconSize / 2 - 8, 8 - IconSize / 2),
            });
    }
}
