using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Engine.Platform;

public sealed class PicturePaceTests : EngineTest
{
    private static readonly (int, int) Size = (1280, 720);

    /// <summary>Each picture costs the processor 80 milliseconds.</summary>
    private double worked;

    public override void Dispose()
    {
        QualityGuide.DrawsOnProcessor = false;
        base.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_world_that_nobody_watches_takes_less_than_a_tenth_of_a_processor(bool drawsOnProcessor)
    {
        QualityGuide.DrawsOnProcessor = drawsOnProcessor;
        Camera field = Scenes.Active.Add(new Camera());
        PicturePace pace = new() { Work = () => TimeSpan.FromSeconds(worked) };
        pace.Hear();
        Assert.InRange(Play(pace, field, seconds: 50), 50, 61);
        Play(pace, field, seconds: 20);
        double before = worked;
        Play(pace, field, seconds: 20);
        Assert.InRange((worked - before) / 20, 0.01, 0.1);

        // A battle that plays by itself has somebody who watches it, and so has a player who comes back.
        Host.Stir();
        Assert.InRange(Play(pace, field, seconds: 50), 50, 61);
        Play(pace, field, seconds: 20);
        pace.Hear();
        Assert.InRange(Play(pace, field, seconds: 1), 50, 61);
    }

    [Fact]
    public void A_yard_that_is_only_watched_is_drawn_less_often_where_the_processor_draws_it()
    {
        QualityGuide.DrawsOnProcessor = true;
        Camera yard = Scenes.Active.Add(new Camera { IsCalm = true });
        PicturePace pace = new();
        pace.Hear();
        Assert.InRange(Play(pace, yard, seconds: 1), 50, 61);
        Assert.InRange(Play(pace, yard, seconds: 8), 15, 45);
    }

    [Fact]
    public void A_picture_in_which_nothing_moves_is_not_drawn_again()
    {
        PicturePace pace = new();
        Assert.True(pace.Look(new PixelRect(0, 0, 5, 5), Size, []));
        Frames(10);
        Assert.False(pace.Look(default, Size, []));
        Assert.True(pace.IsStill);
        Assert.True(pace.Look(default, (640, 480), []));
        Assert.True(pace.Look(new PixelRect(0, 0, 5, 5), (640, 480), []));
        Assert.False(pace.IsStill);
    }

    /// <returns>The pictures a second.</returns>
    private double Play(PicturePace pace, Camera seen, double seconds)
    {
        int pictures = 0;
        for (double passed = 0; passed < seconds; pictures++)
        {
            pace.Look(new PixelRect(0, 0, 5, 5), Size, [seen]);
            double length = 1 / pace.FramesPerSecond(isMinimized: false);
            worked += 0.08;
            passed += length;
            Loop.Step((float)length);
        }
        return pictures / seconds;
    }
}
