using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>Somebody who came with a bell, behind the table, or a thing that lies on it. A sign before them has the name.</summary>
public sealed class TableGuest : Widget
{
    public const float SignHeight = 70;

    private const float Thing = 72, Behind = 8, Aback = 0.86f;

    private readonly RewardEntry entry;
    private readonly bool isUnit;
    private Texture? photo;

    /// <param name="size">The size of the figure.</param>
    /// <param name="width">The room at the table.</param>
    public TableGuest(RewardEntry entry, float size, float width)
    {
        (this.entry, Width, Height, Pivot) = (entry, width, size, Pivot.Bottom);
        Goods came = entry.Goods;
        isUnit = came.Kind == GoodsKind.Unit;
        if (isUnit)
        {
            GoodsPictures.ShowPhoto(this, came.Id, owner: null, found => Change(ref photo, found));
        }
        else
        {
            GoodsFrame thing = new() { Name = "goods", Width = Thing, Height = Thing, Position = new Vector2(0, Thing / 2 + Behind) };
            thing.ShowGoods(came, came.Amount > 1 ? $"x{came.Amount}" : "");
            Children.Add(thing);
        }
        if (entry.IsNew)
            Children.Add(new Ribbon
            {
                Name = "new", Caption = "Reward_new", IsGold = true, Height = 28, Position = new Vector2(0, size + 8),
            });
    }

    /// <summary>The sign that lies on the table: name, stars, and what has changed for somebody who was here before.</summary>
    public Widget MakeSign() => new Sprite
    {
        Name = "sign", SpriteName = "panel.slip", Width = Width - 4, Height = SignHeight,
        Children =
        {
            new Label
            {
                Name = "name", Text = entry.Goods.Name, Style = Lettering.Button.At(16), Width = Width - 14,
                Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 19),
            },
            new Stars { StarSize = 14, Lit = entry.Goods.Stars, Position = new Vector2(0, 0) },
            new Label
            {
                Name = "note", Text = entry.Note, Style = Lettering.Small.In(Palette.Pine), Width = Width - 14,
                Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -20),
            },
        },
    };

    protected override void Paint(Pen pen)
    {
        if (!isUnit || photo is null)
            return;
        // Who is new stands in the light of the fire, the others a step behind.
        float size = Height * (entry.IsNew ? 1 : Aback), light = entry.IsNew ? 1 : 0.8f;
        if (entry.IsNew)
            pen.Sprite("glow", Box.At(Box.Center.X, Box.Bottom + size * 0.55f, size * 1.15f, size * 1.3f), Palette.Marigold.Fade(0.75f));
        pen.Texture(
            photo, Box.At(Box.Center.X, Box.Bottom + size / 2 - Behind, size, size), new PixelRect(0, 0, 1, 1),
            new Color(light, light, light));
    }
}

/// <summary>The long table of the inn, from one wall to the other.</summary>
internal sealed class InnTable : Widget
{
    private const float Top = 82, Edge = 10, Plank = 190;

    protected override void Paint(Pen pen)
    {
        SkiaSharp.SKColor wood = Palette.Umber;
        pen.Fill(Box, wood.Darker(0.45f));
        for (float x = Box.Center.X % Plank - Plank; x < Box.Right; x += Plank)
        {
            if (x > Box.Left)
                pen.Fill(new Box(x, Box.Bottom, 3, Box.Height - Top), wood.Darker(0.62f));
        }
        pen.Fill(Box.TakeTop(Top), wood.Lighter(0.1f));
        pen.Fill(Box.TakeTop(Top).TakeBottom(Edge), wood.Darker(0.2f));
        pen.Fill(Box.TakeTop(4), wood.Lighter(0.35f));
        pen.Sprite("glow", Box.At(Box.Center.X, Box.Top - Top / 2, Box.Width * 0.9f, Top * 1.6f), Palette.Marigold.Fade(0.3f));
    }
}
