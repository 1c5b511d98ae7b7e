using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Engine.Interface;

public class DrawingTests : EngineTest
{
    private sealed class Broken : Widget
    {
        protected override void Paint(Pen pen) => throw new InvalidOperationException("no paint left");
    }

    private static Sprite Area(float width = 100, float height = 100) => new()
    {
        SpriteName = SpriteAtlas.Plain, Width = width, Height = height,
    };

    private static int Draw()
    {
        Frames();
        Composition.Build();
        return Composition.Quads;
    }

    [Fact]
    public void Only_what_can_be_seen_is_drawn()
    {
        Sprite inside = Area(), outside = Area();
        outside.Position = new Vector2(0, 400);
        Panel panel = Scenes.Active.Add(new Panel { Width = 200, Height = 200, Children = { inside, outside } });
        Assert.Equal(2, Draw());
        panel.Clips = true;
        Assert.Equal(1, Draw());
        panel.ClipOffset = new Vector2(0, 400);
        Assert.Equal(1, Draw());
        panel.Alpha = 0;
        Assert.Equal(0, Draw());
        panel.Alpha = 1;
        (panel.ClipOffset, inside.Enabled) = (Vector2.Zero, false);
        Assert.Equal(0, Draw());
        inside.Enabled = true;
        inside.Turn = 45;
        // Turned by 45 degrees, its corners reach over the edge and are cut off.
        (panel.Width, panel.Height) = (110, 110);
        Assert.Equal(3, Draw());
        inside.SpriteName = "";
        Assert.Equal(0, Draw());
    }

    [Fact]
    public void Only_what_has_changed_is_drawn_again()
    {
        Sprite moving = Area();
        moving.Position = new Vector2(200, 0);
        Scenes.Active.Add(new Panel { Width = 800, Height = 600, Children = { Area(), moving } });
        Draw();
        Composition.FindChanges();
        Draw();
        Assert.True(Composition.FindChanges().IsEmpty);
        moving.Position = new Vector2(250, 20);
        Draw();
        PixelRect changed = Composition.FindChanges();
        Assert.Equal((150, 120), (changed.Width, changed.Height));
        moving.Enabled = false;
        Draw();
        changed = Composition.FindChanges();
        Assert.Equal((Screen.PixelWidth, Screen.PixelHeight), (changed.Width, changed.Height));
    }

    [Fact]
    public void Pictures_share_a_page_without_touching_and_fill_it_well()
    {
        const int Size = 512;
        PageRoom page = new(Size, Size);
        Random dice = new(7);
        bool[] taken = new bool[Size * Size];
        while (true)
        {
            (int width, int height) = (dice.Next(4, 90), dice.Next(4, 60));
            if (page.Take(width, height) is not var (left, top))
                break;
            for (int i = 0; i < width * height; i++)
            {
                ref bool pixel = ref taken[(top + i / width) * Size + left + i % width];
                Assert.False(pixel);
                pixel = true;
            }
        }
        Assert.InRange(taken.Count(static pixel => pixel), Size * Size * 2 / 3, Size * Size);
    }

    [Fact]
    public void A_scene_that_begins_with_the_backdrop_of_the_last_one_shows_it_at_once()
    {
        int painted = 0;
        SpriteAtlas.Skin.Add("test.hills", new PaintedSprite((_, _) => painted++, IsSlow: true));
        Scenes.Register("Hills", static scene => scene.Add(new Panel { Children = { new Backdrop { SpriteName = "test.hills" } } }));
        for (int i = 0; i < 3; i++)
        {
            Scenes.Load("Hills");
            Draw();
            BackgroundWork.AwaitAll(TimeSpan.FromSeconds(5));
            Draw();
        }
        Assert.Equal(1, painted);
    }

    [Fact]
    public void Only_the_middle_of_a_sliced_sprite_is_stretched_after_one_as_small_as_its_borders()
    {
        SpriteAtlas.Skin.Add("test.slip", new PaintedSprite(static (_, _) => { }, SliceX: 16));
        foreach (float width in (float[])[35.8f, 200])
            Scenes.Active.Add(new Panel { Children = { new Sprite { SpriteName = "test.slip", Width = width, Height = 20 } } });
        Assert.Equal(1 + 3, Draw());
    }

    [Fact]
    public void What_a_full_backdrop_covers_is_not_drawn()
    {
        Backdrop backdrop = new();
        Panel front = new() { Depth = 1, Children = { backdrop, Area() } };
        Scenes.Active.Add(new Panel { Children = { Area(), Area() } });
        Scenes.Active.Add(front);
        Assert.Equal((2, true), (Draw(), Composition.HidesWorld));
        front.Alpha = 0.9f;
        Assert.Equal((4, false), (Draw(), Composition.HidesWorld));
        (front.Alpha, backdrop.Color) = (1, new Color(1, 1, 1, 0.5f));
        Assert.Equal((4, false), (Draw(), Composition.HidesWorld));
    }

    [Theory]
    [InlineData(float.NaN, 1)]
    [InlineData(float.PositiveInfinity, 1)]
    [InlineData(-50, 1)]
    [InlineData(1e9f, 1)]
    [InlineData(100, 0)]
    [InlineData(100, float.NaN)]
    public void Broken_numbers_in_a_layout_do_no_harm(float size, float scale)
    {
        Label text = new() { Text = "Lamps on the road", Width = size, Wraps = true, Fit = TextFit.Grow };
        Panel panel = new() { Clips = true, Width = size, Height = size, Children = { Area(size, size), text } };
        Widget sound = Area();
        Scenes.Active.Add(new Panel
        {
            Children = { new Widget { Scale = scale, Children = { panel, new Table { Children = { Area(size, size) } } } }, sound },
        });
        Pointer.Click(sound);
        Assert.True(Draw() >= 1);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_widget_that_cannot_be_painted_is_named_and_leaves_the_others_alone()
    {
        Scenes.Active.Add(new Panel { Children = { new Broken { Name = "poor thing" }, Area() } });
        Assert.Equal((1, 1), (Draw(), Draw()));
        Complaints.Take("poor thing");
    }
}
