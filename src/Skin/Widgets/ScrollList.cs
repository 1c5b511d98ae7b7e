using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A list with its scroll bar at the right. Where it goes on beyond its edges, they fade into the panel's colour.</summary>
public class ScrollList : Panel
{
    private const float FadeHeight = 26, BarRoom = 18, FadeOverhang = 3, SignSize = 84, SignRoom = 240;

    private readonly EdgeFade fade;
    private readonly Sprite sign = new()
    {
        Name = "sign", Color = Palette.Mist, Alpha = 0.5f, Width = SignSize, Height = SignSize, Position = new Vector2(0, 68),
    };

    public ScrollList()
    {
        View = new ScrollView { Name = "view", Parent = Object };
        fade = new EdgeFade { Name = "fade", Parent = Object };
        Bar = new BrassScrollBar { Name = "bar", Parent = Object };
        View.VerticalBar = Bar;
        View.Scrolled = FadeEdges;
        Empty = new Label
        {
            Name = "nothing", Style = Lettering.Strong.In(Palette.Mist), Wraps = true, Align = new Vector2(0.5f, 0.5f), Parent = Object,
            Children = { sign },
        };
        Empty.Hide();
        sign.Hide();
        (Width, Height) = (400, 300);
    }

    public ScrollView View { get; }

    public BrassScrollBar Bar { get; }

    /// <summary>What is scrolled: usually one grid or table, whose position counts from the upper left of the list.</summary>
    public ChildList Items => View.Children;

    /// <summary>Stands in the list while there is nothing in it; the owner of the list shows and hides it.</summary>
    public Label Empty { get; }

    /// <summary>The icon above the words of an empty list. Lists without much height leave it out.</summary>
    public string EmptyIcon
    {
        get;
        set
        {
            field = value;
            sign.SpriteName = "icon." + value;
            Arrange();
        }
    } = "";

    /// <summary>The colour of what lies behind the list.</summary>
    public Color Ground
    {
        get => fade.Color;
        set => fade.Color = value;
    }

    protected override void Arrange()
    {
        View.Pivot = Pivot.TopLeft;
        View.Size = new Vector2(Math.Max(1, Width - BarRoom), Height);
        View.Position = new Vector2(Box.Left, Box.Top) - View.ClipOffset;
        fade.Size = Size + new Vector2(2 * FadeOverhang, 0);
        fade.Position = Box.Center;
        Empty.Size = new Vector2(Math.Max(1, Width - 60), Height);
        sign.SetShown(EmptyIcon != "" && Height >= SignRoom);
        Bar.Height = Math.Max(1, Height - 12);
        Bar.Position = new Vector2(Box.Right - 6, Box.Center.Y);
    }

    private void FadeEdges()
    {
        Box content = View.Content, seen = View.ClipBox;
        fade.Set(Depth(content.Top - seen.Top), Depth(seen.Bottom - content.Bottom));

        static float Depth(float hidden) => MathF.Round(Math.Clamp(hidden / FadeHeight, 0, 0.9f), 2);
    }

    private sealed class EdgeFade : Widget
    {
        private float above, below;

        public EdgeFade() => Color = Palette.Night;

        public void Set(float top, float bottom)
        {
            Change(ref above, top);
            Change(ref below, bottom);
        }

        protected override void Paint(Pen pen)
        {
            if (above > 0)
                pen.Sprite("fade.down", Box.TakeTop(FadeHeight), Color.WithAlpha(above));
            if (below > 0)
                pen.Sprite("fade.up", Box.TakeBottom(FadeHeight), Color.WithAlpha(below));
        }
    }
}
