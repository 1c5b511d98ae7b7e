using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Engine.World;

public class MotionTests : EngineTest
{
    private readonly SceneObject figure;
    private readonly Animator animator;
    private readonly List<string> heard = [];

    public MotionTests()
    {
        Clip wave = ClipReader.Read("Wave", SmallFigure.Clip())!;
        figure = ModelReader.Read("Unit/Small", SmallFigure.Model("left", ownAttributes: true)).Build();
        animator = figure.Get<Animator>()!;
        animator.Add("Wave", wave);
        animator.Add("Blow", new Clip("Blow", 1, []) { Events = [new(0, "Cast"), new(0.35f, "Hit"), new(1, "End")] });
        animator.Heard += heard.Add;
        figure.Spawn();
    }

    [Fact]
    public void Events_come_at_their_time_at_any_speed_though_nothing_is_drawn()
    {
        animator.Play("Blow");
        Frames(3);
        Assert.Equal(["Cast"], heard);
        Frames();
        Assert.Equal(["Cast", "Hit"], heard);
        Frames(20);
        Assert.Equal(["Cast", "Hit", "End"], heard);
        Assert.False(animator.IsPlaying);

        heard.Clear();
        animator["Wave"]!.Speed = 2.5f;
        animator.Play("Wave");
        Frames(1, 1.5f);
        Assert.Equal(["Step", "Hit", "Step", "Hit", "Step", "Hit"], heard);
        Assert.Equal((true, "Wave", 0), (animator.IsPlaying, animator.State!.Name, MathF.Round(animator.State.Time, 3)));
    }

    [Fact]
    public void A_listener_may_start_another_clip_and_the_rest_of_the_old_one_is_silent()
    {
        animator.Heard += name => animator.Play(name == "Hit" ? "Wave" : "");
        animator.Play("Blow");
        Frames(1, 1);
        Assert.Equal(["Cast", "Hit"], heard);
        Assert.True(animator.Plays("Wave"));
    }

    [Fact]
    public void A_loop_goes_on_when_asked_again_and_a_blow_begins_anew()
    {
        animator.Play("Wave");
        Frames(4);
        animator.Play("Wave", 0.3f);
        Assert.Equal(0.4f, animator.State!.Time, 0.001f);
        animator.Play("Blow");
        Frames(4);
        animator.Play("Blow", 0.3f);
        animator.Play("Nothing", 0.3f);
        Assert.Equal(("Blow", 0), (animator.State!.Name, animator.State.Time));
    }

    [Fact]
    public void Clips_fade_into_each_other_and_what_hangs_on_a_joint_follows()
    {
        SceneObject hand = figure.Get<Rig>()!.Anchor("Hand")!;
        Assert.Null(figure.Get<Rig>()!.Anchor("Tail"));
        Assert.Equal(new Vector3(1, 0.5f, 0), hand.Position);

        animator.ShowStill("Wave", 1);
        Frames();
        Assert.True(Vector3.Distance(new Vector3(1, 1.5f, 0), hand.Position) < 1e-4f, $"{hand.Position}");
        Assert.True(Vector3.Distance(Vector3.UnitX, hand.Forward) < 1e-4f, $"{hand.Forward}");

        animator.Play("Blow", 0.4f);
        Frames(2);
        Assert.Equal(1, hand.Position.Y, 0.01f);
        Frames(2);
        Assert.Equal(0.5f, hand.Position.Y, 0.001f);
    }

    [Fact]
    public void A_rider_sits_where_the_saddle_is_in_the_same_frame()
    {
        SceneObject rider = ModelReader.Read("Unit/Rider", SmallFigure.Model("left", ownAttributes: true)).Build();
        rider.Spawn();
        rider.Get<Rig>()!.SitOn(figure.Get<Rig>()!.Anchor("Hand"), "Hips");
        SceneObject held = rider.Get<Rig>()!.Anchor("Hips")!;
        animator.Play("Wave");
        for (int i = 0; i < 8; i++)
        {
            figure.Position += new Vector3(0, 0, 1);
            Frames();
            Assert.True(Vector3.Distance(figure.Child("Hand")!.Position, held.Position) < 1e-4f,
                $"{figure.Child("Hand")!.Position} and {held.Position}");
        }
    }
}
