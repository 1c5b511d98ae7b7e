using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Engine.World;

public class EffectTests : EngineTest
{
    private static Effect Begin(string json) => Scenes.Active.Add(new Effect { Data = EffectReader.Read(json)! });

    [Fact]
    public void An_effect_ends_by_itself_when_its_last_spark_is_gone()
    {
        Effect effect = Begin("""{ "length": 0.2, "events": [[0.15, "hit"]], "emitters": [{ "picture": "star", "count": 3, "life": [0.5, 0.5] }] }""");
        List<string> heard = [];
        effect.Heard += heard.Add;
        Frames(4);
        Assert.Equal((3, false, true), (effect.Count, effect.IsGiving, (bool)effect));
        Assert.Equal(["hit"], heard);
        Frames(3);
        Assert.False(effect);
    }

    [Fact]
    public void A_loop_gives_sparks_until_it_is_told_to_stop_and_then_runs_out()
    {
        Effect effect = Begin("""{ "length": 1, "loops": true, "events": [[0.5, "beat"]], "emitters": [{ "rate": 10, "life": 0.5 }, { "count": 1, "start": 0.2, "life": 0.1 }] }""");
        int beats = 0;
        effect.Heard += _ => beats++;
        Frames(100);
        Assert.Equal((10, 10), (beats, effect.Rate));
        Assert.InRange(effect.Count, 4, 6);
        effect.StopGiving();
        Frames(3);
        Assert.True(effect);
        Frames(4);
        Assert.False(effect);
    }

    [Fact]
    public void The_same_age_gives_the_same_sparks_however_long_the_frames_were()
    {
        const string json = """{ "emitters": [{ "count": 6, "during": 0.4, "life": [0.7, 1], "away": [0.5, 1], "rise": [0, 1], "size": [[0, 0], [0.5, 1], [1, 0]] }] }""";
        Spark[] smooth = After(32, 0.015625f), rough = After(2, 0.25f);
        Assert.Equal(6, smooth.Length);
        Assert.Equal(smooth.OrderBy(spark => spark.Size), rough.OrderBy(spark => spark.Size));

        static Spark[] After(int frames, float seconds)
        {
            Effect effect = Begin(json);
            Frames(frames, seconds);
            return [.. effect.Sparks().Select(spark => spark.Spark)];
        }
    }

    [Fact]
    public void A_flight_finds_a_target_that_moves_on()
    {
        SceneObject target = SceneObject.Spawn("target");
        target.Position = new Vector3(5, 0, 0);
        Flight flight = Scenes.Active.Add(new Flight { Target = target, Goal = Vector3.UnitY, Seconds = 1, Arc = 0.3f });
        int arrived = 0;
        flight.Arrived += () => arrived++;
        Frames(5);
        Assert.True(flight.Object.Position.Y > 1);
        target.Position = new Vector3(5, 0, 3);
        Frames(10);
        Assert.Equal((new Vector3(5, 1, 3), 1, true), (flight.Object.Position, arrived, flight.IsDone));
    }

    [Fact]
    public void A_zone_ends_where_its_neighbours_are_dark_or_lie_on_another_step()
    {
        CellOverlay overlay = new();
        overlay.Resize(3, 2);
        (overlay[0, 0], overlay[1, 0], overlay[1, 1], overlay[2, 1]) = (1, 1, 1, 2);
        Assert.Equal(1 | 4 | 8, overlay.Rim(0, 0));
        Assert.Equal(2 | 4, overlay.Rim(1, 0));
        overlay.Heights[2] = 0.5f;
        Assert.Equal(1 | 2 | 4 | 8, overlay.Rim(1, 0));
    }
}
