using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Engine.World;

public class ViewTests : EngineTest
{
    private readonly Camera camera = new() { Angle = 30 };

    public ViewTests()
    {
        Screen.Resize(1280, 720);
        camera.Object.Position = new Vector3(3, 8, -4);
        camera.Object.LookAt(new Vector3(4, 0, 5));
        Scenes.Active.Add(camera);
    }

    private sealed class Button : Component, IPressed, IClicked
    {
        public List<string> Told { get; } = [];

        public void OnPress(bool down) => Told.Add(down ? "press" : "release");

        public void OnClick() => Told.Add("click");
    }

    [Theory]
    [InlineData(30)]
    [InlineData(0)]
    public void Points_lead_to_the_screen_and_back(float angle)
    {
        (camera.Angle, camera.HalfHeight) = (angle, 4);
        foreach (Vector3 point in new Vector3[] { new(4, 0, 5), new(2, 1, 3), new(6.5f, -1, 7) })
        {
            Vector3 seen = camera.ToScreen(point);
            Assert.True(Vector3.Distance(point, camera.ToWorld(seen)) < 1e-3f, $"{point} came back as {camera.ToWorld(seen)}");
            Ray ray = camera.RayAt(new Vector2(seen.X, seen.Y));
            float nearest = Vector3.Cross(point - ray.Start, ray.Direction).Length();
            Assert.InRange(nearest, 0, 1e-3f);

            // The graphics library must get the same place from the matrix.
            Vector4 clip = Vector4.Transform(new Vector4(point, 1), camera.Lens.Matrix);
            Vector2 picture = camera.ToPicture(new Vector2(seen.X, seen.Y));
            Assert.True(Vector2.Distance(picture, new Vector2(clip.X, clip.Y) / clip.W / 2 + new Vector2(0.5f)) < 1e-4f);
        }
    }

    [Fact]
    public void Right_stays_right_up_stays_up_and_what_is_behind_has_no_distance()
    {
        Vector3 middle = camera.ToScreen(new Vector3(4, 0, 5));
        Assert.True(camera.ToScreen(new Vector3(5, 0, 5)).X > middle.X);
        Assert.True(camera.ToScreen(new Vector3(4, 1, 5)).Y < middle.Y);
        Assert.True(camera.ToScreen(camera.Object.Position - camera.Object.Forward).Z < 0);
        Assert.True(camera.Lens.Sees(new Vector3(4, 0, 5), 0.1f));
        Assert.False(camera.Lens.Sees(new Vector3(40, 0, 5), 1));
    }

    [Fact]
    public void The_quality_follows_the_pace_and_tries_again_only_much_later_what_was_too_much()
    {
        Assert.Equal(Quality.Good, Quality.Current);
        After(400, 1 / 60f);
        Assert.Equal(Quality.Fine, Quality.Current);
        After(1, 3);
        Assert.Equal(Quality.Fine, Quality.Current);
        After(20, 1 / 30f);
        After(1000, 1 / 60f);
        Assert.Equal(Quality.Good, Quality.Current);
        After(1000, 1 / 60f);
        Assert.Equal(Quality.Fine, Quality.Current);
        After(40, 1 / 20f);
        After(2000, 1 / 60f);
        Assert.Equal(Quality.Simple, Quality.Current);
        QualityGuide.DrawsOnProcessor = true;
        After(400, 1 / 60f);
        Assert.Equal(Quality.Simple, Quality.Current);
        QualityGuide.IsAtRest = true;
        After(20, 1 / 15f);
        Assert.Equal(Quality.Simple, Quality.Current);
        QualityGuide.IsAtRest = false;
        After(20, 1 / 15f);
        Assert.Equal(Quality.Light, Quality.Current);
        QualityGuide.DrawsOnProcessor = false;

        static void After(int frames, float seconds)
        {
            for (int i = 0; i < frames; i++)
                QualityGuide.Measure(seconds);
        }
    }

    [Fact]
    public void A_click_reaches_the_nearest_thing_in_the_world_unless_a_widget_lies_before_it()
    {
        Button near = Add(new Vector3(4, 1, 4)), far = Add(new Vector3(4, 0, 5.2f));
        Vector2 place = Screen.ToUnits(new Vector2(camera.ToScreen(near.Object.Position).X, camera.ToScreen(near.Object.Position).Y));
        Assert.NotNull(far.Object.Get<HitBox>()!.Hit(camera.RayAt(Screen.ToPixels(place))));
        Click();
        Assert.Equal(["press", "release", "click"], near.Told);
        Assert.Empty(far.Told);

        near.Object.Get<HitBox>()!.Enabled = false;
        Click();
        Assert.Equal(["press", "release", "click"], far.Told);

        Scenes.Active.Add(new Widget { Width = 2000, Height = 2000, Touchable = true });
        Click();
        Assert.Equal(3, far.Told.Count);

        void Click()
        {
            Pointer.MoveTo(place);
            Pointer.Press();
            Pointer.Release();
            Frames();
        }

        static Button Add(Vector3 position)
        {
            Button button = new();
            button.Object.Add<HitBox>();
            button.Object.Position = position;
            return Scenes.Active.Add(button);
        }
    }
}
