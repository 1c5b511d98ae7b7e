/*
 * Checks the small components behind the visual effects, from scene light and missiles to shaking,
 * blinking and touch ripples. Most tests put a component into the scene with Spawn, let a number
 * of frames pass and read its state. A frame counts as 0.1 seconds, and many frame counts are
 * chosen to fall just before or after a moment of change.
 */
using System.Numerics;
using Vellmarch.Engine.World;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Ui.Effects;

public class EffectComponentTests : ClientTest
{
    /// <summary>
    /// Spawns the object the component belongs to and hands the component back, so that it can be
    /// made, spawned and kept in one expression.
    /// </summary>
    private static T Spawn<T>(T component) where T : Component
    {
        component.Object.Spawn();
        return component;
    }

    [Fact]
    public void The_light_of_a_scene_goes_down_and_comes_back()
    {
        // The ambient light falls from 1 to 0.2 within a second, so it is 0.6 after five frames.
        FX.DarkScene(1);
        Frames(5);
        Assert.Equal(0.6f, Light.Ambient.R, 0.001f);
        // Lighting up begins at the dark end, 0.2, at once, even though the darkening had only
        // come to 0.6.
        FX.LightScene(1);
        Assert.Equal(0.2f, Light.Ambient.G, 0.001f);
        Frames(5);
        Assert.Equal(0.6f, Light.Ambient.B, 0.001f);
        FX.LightSceneInstantly();
        Assert.Equal(Color.White, Light.Ambient);

        FX.DarkScene(1);
        Frames(20);
        // Loading another scene must bring back white light, even from full darkness.
        Scenes.Register("elsewhere");
        Scenes.Load("elsewhere");
        Frames();
        Assert.Equal(Color.White, Light.Ambient);
    }

    [Fact]
    public void An_effect_tells_its_hit_and_a_touch_skips_a_cut_in()
    {
        EffectData data = new() { Length = 2, Events = [new ClipMark(0.5f, "hit")] };
        // The first callback hears of its hit from the effect's mark at 0.5 seconds. The second
        // has no effect to tell it, so it counts as hit only once its limit of 1.5 seconds is
        // over.
        FXCallback told = Spawn(new Effect { Data = data }).Object.Add<FXCallback>(), silent = Spawn(new FXCallback { LimitTime = 1.5f });
        FXCallback cutIn = Spawn(new FXCallback { Name = "Big CutIn 3" });
        cutIn.Object.Add(new DestroyThisTimed { destroyTime = 4 });
        Frames(6);
        Assert.Equal((true, false, false), (told.IsHit, silent.IsHit, cutIn.IsHit));
        // After 0.6 seconds the touch ends the cut-in long before its 4 seconds, but leaves the
        // callback that merely waits alone.
        Pointer.Press();
        Frames();
        Assert.Equal((false, true, false), (silent.IsHit, cutIn.IsHit, cutIn.Object.Active));
        Frames(10);
        Assert.True(silent.IsHit);
    }

    [Fact]
    public void A_homing_missile_finds_its_target()
    {
        SceneObject? splash = null;
        // The template keeps hold of the object it makes, so the test can see where the missile
        // put it. Until the hit, splash stays null.
        Template hit = new("splash", () =>
        {
            Widget widget = new();
            splash = widget.Object;
            return widget;
        });
        Homing missile = Spawn(new Homing { casterPos = new(1, 0, 1), targetPos = new(6, 2, 3), HitPrefab = hit });
        Frames(13);
        Assert.Equal((false, false), (missile.IsHit, missile.IsDying));
        Frames(2);
        Assert.Equal((true, true, 0.931f), (missile.IsHit, missile.IsDying, missile.DyingTime));
        // The splash takes x and z from the target but lies at height 0.25, not at the target's 2.
        Assert.Equal(new Vector3(6, 0.25f, 3), splash!.Position);
        Frames(3);
        Assert.Equal(0, Vector3.Distance(new Vector3(6, 2, 3), missile.Object.Position), 0.001f);
    }

    [Fact]
    public void Sheets_are_played_picture_by_picture()
    {
        ModelRenderer renderer = Spawn(new ModelRenderer());
        TextureAnimator animator = renderer.Object.Add(
            new TextureAnimator { columnCount = 4, rowCount = 2, frameCount = 8, fps = 10, loop = true });
        Frames(5);
        Assert.Equal(5, animator.currentFrame);
        // Frame 5 of a sheet with 4 columns is column 1 in row 1. That gives x = 1 / 4 and, as
        // rows are counted from the top and offsets from the bottom, y = 0. The scale is one cell,
        // 1 / 4 by 1 / 2.
        Assert.Equal((new Vector2(0.25f, 0), new Vector2(0.25f, 0.5f)), (renderer.Material.Offset, renderer.Material.Scale));
        animator.TogglePause();
        Frames(3);
        Assert.Equal(5, animator.currentFrame);
    }

    [Fact]
    public void Objects_shake_slide_and_end_by_themselves()
    {
        RandomShake shake = Spawn(new RandomShake());
        shake.Object.LocalPosition = new(3, 2, 1);
        shake.PlayShake();
        Frames(2);
        Assert.NotEqual(new Vector3(3, 2, 1), shake.Object.LocalPosition);
        // Shaking again in the middle of a shake must still end at (3, 2, 1), and not at the
        // displaced position where the second one began.
        shake.PlayShake();
        Frames(6);
        Assert.Equal(new Vector3(3, 2, 1), shake.Object.LocalPosition);

        ShiftTile tile = Spawn(new ShiftTile());
        SelfDestruct hidden = Spawn(new SelfDestruct { selfdestruct_in = 1, JustDisable = true });
        SelfDestruct gone = Spawn(new SelfDestruct { selfdestruct_in = 1 });
        ActiveTimer timer = Spawn(new ActiveTimer { Time = 1, GO = hidden.Object });
        Frames(32);
        // The tile moves by 3 a second and wraps after 9. The remainder keeps the sign of the
        // time's negative, so x stays between -9 and 0: 4 seconds give -12 % 9 = -3.
        Assert.Equal(-Clock.Time * 3 % 9, tile.Object.LocalPosition.X, 0.001f);
        Assert.Equal((false, false), (gone.IsAlive, timer.Object.Active));

        // Only one such object may live at a time: the one that is there first stays, and the
        // newcomer goes.
        FXUniqueObject first = Spawn(new FXUniqueObject()), second = Spawn(new FXUniqueObject());
        Assert.Equal((true, false), (first.IsAlive, second.IsAlive));
    }

    [Fact]
    public void A_widget_blinks_until_it_is_selected()
    {
        Sprite sprite = Spawn(new Sprite());
        ShiningSprite shine = new() { ShiningStarted = true };
        sprite.Object.Add(new SelectBorder());
        sprite.Object.Add(shine);
        Frames(2);
        Assert.True(shine.isSpritePlaying);
        shine.Selector!.SetSelect(true);
        Frames(2);
        // Taking the selection away does not start the blinking again; that needs a call of
        // Shining.
        shine.Selector.SetSelect(false);
        Frames(2);
        Assert.False(shine.isSpritePlaying);
        shine.Shining();
        Frames(1);
        Assert.True(shine.isSpritePlaying);
    }

    [Fact]
    public void Sides_have_their_colours_and_shapes()
    {
        GroundMark ring = Spawn(new GroundMark());
        FXMarker marker = ring.Object.Add<FXMarker>();
        // The mark takes on colour and shape as soon as the side is set, without a frame in
        // between.
        marker.Team = 3;
        Assert.Equal((Color.Hex("FF5D5D"), MarkShape.JaggedRing), (ring.Color, ring.Shape));
        marker.Team = 0;
        Assert.Equal((Color.Hex("45B1FF"), MarkShape.Ring), (ring.Color, ring.Shape));
    }

    [Fact]
    public void A_line_waves()
    {
        LineWave wave = Spawn(new LineWave { size = 1, warp = false, warpInvert = true, origin = LineWave.Origins.Middle });
        Frames();
        // A size of 1 is raised to 2, since a line needs two points, and warpInvert is switched
        // off while warp is off.
        Assert.Equal((2, false, 2), (wave.size, wave.warpInvert, wave.Object.Get<LineRenderer>()!.Points.Length));
        (wave.size, wave.freq, wave.warp) = (101, 1, true);
        Frames();
        Vector3[] points = wave.Object.Get<LineRenderer>()!.Points;
        // With its origin in the middle the line begins at -5, and point 50 of 101 is its centre,
        // where the wave has its full height of 1.
        Assert.Equal((-5f, 1f), (points[0].X, MathF.Round(MathF.Abs(points[50].Y), 2)));
        wave.warpInvert = true;
        Frames();
        // The range also catches heights that are infinite or not a number, as both fail the
        // check.
        Assert.All(wave.Object.Get<LineRenderer>()!.Points, point => Assert.InRange(MathF.Abs(point.Y), 0, 100));
    }

    [Fact]
    public void Things_of_one_material_are_joined_where_they_stand()
    {
        Vector3[] corners = [Vector3.Zero, Vector3.UnitY, Vector3.UnitX];
        MeshData triangle = new([.. corners.Select(static corner => new MeshVertex { Position = corner })], [0, 1, 2]);
        // The parts must outlive the joining, or there would be nothing left to bring back at the
        // end of the test.
        CombineChildren group = Spawn(new CombineChildren { destroyAfterOptimized = false });
        foreach (int i in Enumerable.Range(0, 3))
            group.Children.Add(new ModelRenderer { Surfaces = [new ModelSurface(triangle, i < 2 ? "grass" : "stone")] });
        group.Object.Children[1].LocalPosition = new Vector3(5, 0, 0);
        group.Combine();
        ModelRenderer[] shown = [.. group.Object.GetAllBelow<ModelRenderer>().Where(part => part.IsRunning)];
        Assert.Equal([6, 3], shown.Select(part => part.Surfaces[0].Mesh.Vertices.Length));
        // Vertex 5 is the last corner of the second triangle, (1, 0, 0), moved by its object's 5
        // to (6, 0, 0). Its index was 2 and grows by the 3 vertices of the first triangle.
        Assert.Equal((new Vector3(6, 0, 0), 5), (shown[0].Surfaces[0].Mesh.Vertices[5].Position, shown[0].Surfaces[0].Mesh.Triangles[5]));
        group.Resotre();
        Assert.Equal(3, group.Object.GetAllBelow<ModelRenderer>().Count(part => part.IsRunning));
    }

    [Fact]
    public void Every_touch_is_answered_once_in_every_scene()
    {
        // One answerer is kept across scenes and another belongs to the scene that is left. A
        // single ripple, found among the kept objects, shows that the touch was not answered
        // twice.
        new ScreenTapFX().Object.KeepAcrossScenes();
        Spawn(new ScreenTapFX());
        Scenes.Register("elsewhere");
        Scenes.Load("elsewhere");
        Frames(2);
        Pointer.MoveTo(100, 50);
        Pointer.Press();
        Frames();
        TapRipple ripple = Assert.Single(Scenes.Kept.Roots.SelectMany(root => root.GetAllBelow<TapRipple>()));
        Assert.Equal(new Vector2(100, 50), ripple.Position);
        Frames(16);
        Assert.False(ripple.IsAlive);
    }
}
