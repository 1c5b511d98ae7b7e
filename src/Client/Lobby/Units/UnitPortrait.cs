using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Painting;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>A unit as high as the page: its picture on the background of its element, and its progress.</summary>
public sealed class UnitPortrait : Widget
{
    private const float Foot = 128, Rim = 22;

    private readonly Picture picture;
    private readonly Sprite cover, tag;
    private readonly Widget foot;
    private readonly Stars stars;
    private readonly LimitMarks limit;
    private readonly Label level, left;
    private readonly GlassBar experience;
    private int element, family, rarity = 1;

    public UnitPortrait()
    {
        (Width, Height) = (420, 572);
        Children.Add(picture = new Picture { Name = "picture", Fit = PictureFit.Cover });
        Children.Add(cover = new Cover(this));
        Children.Add(tag = new Sprite { Name = "tag", Width = 52, Height = 52 });
        Children.Add(foot = new Widget
        {
            Name = "how far", Size = Vector2.Zero,
            Children =
            {
                (stars = new Stars { StarSize = 32, Pivot = Pivot.Left, Position = new Vector2(-186, 38) }),
                (limit = new LimitMarks { Pivot = Pivot.Right, Position = new Vector2(186, 38) }),
                (level = new Label
                {
                    Name = "level", Style = Lettering.Heading.In(Palette.Paper), Width = 176, Pivot = Pivot.Left,
                    Position = new Vector2(-186, -2),
                }),
                (left = new Label
                {
                    Name = "experience", Style = Lettering.Strong.At(15).In(Palette.Mist), Width = 188, Pivot = Pivot.Right,
                    Position = new Vector2(186, -4),
                }),
                (experience = new GlassBar { Liquid = Liquid.Gold, Width = 374, Height = 14, Position = new Vector2(0, -30) }),
            },
        });
        Arrange();
    }

    /// <summary>Whether the picture is shown; without it there is room for the figure.</summary>
    public bool ShowsPicture
    {
        set => picture.SetShown(value);
    }

    /// <param name="owner">The look of the unit's player, which their own figure has.</param>
    public void Show(UnitObject unit, AvatarObject? owner)
    {
        (element, family, rarity) = (unit.GetElement(), unit.Kind?.GetCluster() ?? 0, unit.Kind?.rare ?? 1);
        GoodsPictures.ShowPhoto(picture, unit.id, owner, photo => picture.Texture = photo);
        int now = unit.GetLv(), gap = unit.GetExpGapToNextLv(now);
        cover.ShowIcon(IconType.Border, unit.Kind?.border ?? -1);
        tag.ShowIcon(IconType.UnitExtraTag, unit.Kind?.extraTag ?? -1);
        (stars.Lit, limit.Lit) = (rarity, unit.limit);
        level.Text = Caption.Get("Unit_level", Written(now), Written(unit.GetMaxLv()));
        bool isAtLimit = now >= unit.GetMaxLv();
        left.Text = isAtLimit ? Caption.Get("Unit_atLimit") : Caption.Get("Unit_toNext", Written(gap - unit.GetExp()));
        experience.Value = unit.GetExpAsRatio();
        Repaint();
        cover.Repaint();
    }

    protected override void Arrange()
    {
        picture?.Size = Size - new Vector2(2 * Cards.FrameWidth);
        tag?.Position = new Vector2(Box.Left + 38, Box.Top - 162);
        foot?.Position = new Vector2(0, Box.Bottom + Foot / 2 + 8);
    }

    protected override void Paint(Pen pen) => pen.Sprite($"card.ground.{element}", Box.Inset(2));

    /// <summary>The frame with its signs, which lies over the picture.</summary>
    private sealed class Cover(UnitPortrait portrait) : Sprite
    {
        protected override void Paint(Pen pen)
        {
            Box all = portrait.Box;
            pen.Sprite("card.plate", all.Inset(Cards.FrameWidth).TakeBottom(Foot + Rim * 2));
            if (SpriteName.Length > 0)
                pen.Sprite(Source, SpriteName, all, Color.White);
            else
                pen.Sprite($"card.frame.{Math.Clamp(portrait.rarity, 1, 6)}", all);
            pen.Sprite($"element.{portrait.element}", Box.At(all.Left + 38, all.Top - 38, 56, 56));
            if (portrait.family > 0)
                pen.Sprite($"class.{portrait.family}", Box.At(all.Left + 38, all.Top - 100, 56, 56));
        }
    }
}

/// <summary>The limit breaks of a unit, a tile for each.</summary>
public sealed class LimitMarks : Widget
{
    public const int Most = UnitObject.MostLimitBreaks;
    private const float Step = 19;

    public LimitMarks() => (Width, Height) = (Most * Step, 14);

    public int Lit { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        for (int i = 0; i < Most; i++)
            pen.Sprite(i < Lit ? "tile.on" : "tile.off", Box.At(Box.Left + (i + 0.5f) * Step, Box.Center.Y, 18, 13));
    }
}
