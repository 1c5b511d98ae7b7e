using System.Collections;
using System.Numerics;

namespace Vellmarch.Tests.Engine.Core;

public class LifeTests : EngineTest
{
    private static readonly List<string> Told = [];

    public LifeTests() => Told.Clear();

    private class Witness : Component
    {
        protected override void OnCreated() => Told.Add(Name + " created");

        protected override void OnEnabled() => Told.Add(Name + " enabled");

        protected override void OnStarted() => Told.Add(Name + " started");

        protected override void OnUpdate() => Told.Add(Name + " update");

        protected override void OnLateUpdate() => Told.Add(Name + " late");

        protected override void OnDisabled() => Told.Add(Name + " disabled");

        protected override void OnDestroyed() => Told.Add(Name + " destroyed");
    }

    private sealed class Failing : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("broken");
    }

    private static string Heard()
    {
        string all = string.Join(", ", Told);
        Told.Clear();
        return all;
    }

    [Fact]
    public void Callbacks_come_in_their_order_and_at_once_when_shown_or_hidden()
    {
        Witness page = new() { Name = "page" };
        Witness card = new() { Name = "card" };
        card.Object.Parent = page.Object;
        Assert.Equal("", Heard());

        Scenes.Active.Add(page);
        Assert.Equal("page created, card created, page enabled, card enabled", Heard());
        Frames();
        Assert.Equal("page started, card started, page update, card update, page late, card late", Heard());

        page.Object.Hide();
        Assert.Equal("page disabled, card disabled", Heard());
        Frames();
        Assert.Equal("", Heard());

        page.Object.Show();
        Assert.Equal("page enabled, card enabled", Heard());
        page.Destroy();
        Assert.False(page);
        Assert.False(card);
        Assert.Equal("", Heard());
        Frames();
        Assert.Equal("page disabled, page destroyed, card disabled, card destroyed".Split(", ").Order(), Heard().Split(", ").Order());
    }

    [Fact]
    public void What_is_built_hidden_is_created_when_first_shown_or_when_it_is_woken()
    {
        SceneObject root = SceneObject.Spawn("root");
        Witness late = new() { Name = "late" }, woken = new() { Name = "woken" };
        late.Object.Active = woken.Object.Active = false;
        late.Object.Parent = woken.Object.Parent = root;
        Assert.Equal("", Heard());

        woken.Object.Wake();
        Assert.Equal("woken created", Heard());
        late.Object.Show();
        woken.Object.Show();
        Assert.Equal("late created, late enabled, woken enabled", Heard());
    }

    [Fact]
    public void Destroying_at_once_takes_an_object_out_of_its_parent()
    {
        SceneObject root = SceneObject.Spawn("root");
        Witness soon = new() { Name = "soon" }, now = new() { Name = "now" };
        soon.Object.Parent = now.Object.Parent = root;
        soon.Destroy();
        now.Object.DestroyNow();
        Assert.Equal(["soon"], root.Children.Select(child => child.Name));
        Frames();
        Assert.Empty(root.Children);
    }

    [Fact]
    public void An_error_reaches_only_the_component_that_made_it()
    {
        Scenes.Active.Add(new Failing { Name = "bad" });
        Witness good = Scenes.Active.Add(new Witness { Name = "good" });
        Frames(3);
        Assert.Equal(3, Told.Count(line => line == "good update"));
        Complaints.Take("'bad' failed");
        Frames(100);
        Complaints.Take("switched off");
        Assert.Empty(Complaints);
        Assert.True(good.IsRunning);
    }

    [Fact]
    public void Errors_of_listeners_templates_and_layouts_are_named_and_all_others_go_on()
    {
        Host.FocusChanged += static _ => throw new InvalidOperationException("bad listener");
        Host.FocusChanged += static _ => Told.Add("still heard");
        Host.HasFocus = false;
        Assert.Equal("still heard", Heard());

        Templates.Register("UI/Torn", static () => throw new InvalidOperationException("bad template"));
        Assert.NotNull(Templates.Find("UI/Torn")!.Copy(SceneObject.Spawn("page")).Get<Picture>()?.Texture);

        Scenes.Active.Add(new Grid
        {
            Children = { new Widget(), new Widget() }, Comparison = static (_, _) => throw new InvalidOperationException("bad layout"),
        });
        Grid good = Scenes.Active.Add(new Grid { CellWidth = 50, Children = { new Widget(), new Widget() } });
        Frames();
        Assert.Equal(50, good.Children[1].LocalPosition.X);
        Complaints.Take("bad listener");
        Complaints.Take("Torn");
        Complaints.Take("cannot be laid out");
    }

    [Fact]
    public void The_screen_stays_lit_while_anything_asks_for_it()
    {
        Host.KeepScreenOn = static on => Told.Add(on ? "lit" : "free");
        ScreenLight one = Scenes.Active.Add(new ScreenLight()), other = Scenes.Active.Add(new ScreenLight());
        one.Hide();
        Assert.Equal("lit", Heard());
        other.Object.DestroyNow();
        Assert.Equal("free", Heard());
    }

    [Fact]
    public void A_routine_runs_to_its_first_wait_at_once_and_ends_when_its_object_is_hidden()
    {
        Witness owner = Scenes.Active.Add(new Witness());
        Told.Clear();
        Routine routine = owner.StartRoutine(Steps());
        Assert.Equal("one", Heard());
        Frames(2, 0.3f);
        Assert.Contains("inner", Heard());

        owner.Object.Hide();
        Assert.True(routine.IsDone);
        Assert.Contains("cleaned", Heard());
        owner.Object.Show();
        Frames(20);
        Assert.DoesNotContain("never", Heard());

        static IEnumerator Steps()
        {
            try
            {
                Told.Add("one");
                yield return Wait.Seconds(0.5f);
                yield return Inner();
                yield return Wait.Seconds(0.5f);
                Told.Add("never");
            }
            finally
            {
                Told.Add("cleaned");
            }
        }

        static IEnumerator Inner()
        {
            Told.Add("inner");
            yield break;
        }
    }

    [Fact]
    public void A_routine_that_hides_its_own_object_still_finishes_the_step()
    {
        Witness owner = Scenes.Active.Add(new Witness());
        owner.StartRoutine(Close());
        Frames(3);
        Assert.Contains("last words", Told);
        Assert.DoesNotContain("afterwards", Told);

        IEnumerator Close()
        {
            yield return null;
            owner.Object.Hide();
            Told.Add("last words");
            yield return null;
            Told.Add("afterwards");
        }
    }

    [Fact]
    public void Waits_keep_to_their_clocks_and_a_missing_event_only_costs_time()
    {
        Witness owner = Scenes.Active.Add(new Witness());
        Clock.Scale = 2;
        Routine game = owner.StartRoutine(Once(Wait.Seconds(1)));
        Routine real = owner.StartRoutine(Once(Wait.RealSeconds(1)));
        Routine vain = owner.StartRoutine(Once(Wait.Until("the blow to land", () => false, limit: 2)));
        Routine outer = owner.StartRoutine(Once(real));
        Frames(6);
        Assert.Equal((true, false, false), (game.IsDone, real.IsDone, outer.IsDone));
        Frames(6);
        Assert.Equal((true, true, false), (real.IsDone, outer.IsDone, vain.IsDone));
        Frames(10);
        Assert.True(vain.IsDone);
        Assert.Contains("the blow to land", Assert.Single(Complaints));

        static IEnumerator Once(object wait)
        {
            yield return wait;
        }
    }

    [Fact]
    public void A_routine_of_the_same_name_takes_the_place_of_the_running_one_and_an_error_ends_only_itself()
    {
        Witness owner = Scenes.Active.Add(new Witness());
        Routine first = owner.StartRoutine("sell", Endless()), second = owner.StartRoutine("sell", Endless());
        Routine broken = owner.StartRoutine(Broken());
        Frames(2);
        Assert.Equal((true, false, true), (first.IsDone, second.IsDone, broken.IsDone));
        Complaints.Take("A routine of Witness");

        static IEnumerator Endless()
        {
            while (true)
                yield return null;
        }

        static IEnumerator Broken()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void What_is_started_once_begins_anew_only_after_its_end()
    {
        Witness owner = Scenes.Active.Add(new Witness());
        Told.Clear();
        owner.StartOnce("sell", Sell());
        owner.StartOnce("sell", Sell());
        owner.StartOnce("buy", Sell());
        Assert.Equal("sold, sold", Heard());
        Frames(2);
        owner.StartOnce("sell", Sell());
        Assert.Contains("sold", Told);

        static IEnumerator Sell()
        {
            Told.Add("sold");
            yield return null;
        }
    }

    [Fact]
    public void Scenes_replace_each_other_and_leave_what_is_kept()
    {
        Scenes.Register("Logo", scene => scene.Add(new Witness { Name = "logo" }));
        Scenes.Register("Title", scene => scene.Add(new Witness { Name = "title" }), scene => scene.Add(new Witness { Name = "menu" }));
        Scenes.Load("Logo");
        Frames();
        SceneObject.Spawn("hub").KeepAcrossScenes();

        SceneLoad load = Scenes.LoadSlowly("Title");
        Frames();
        Assert.Equal((false, 0.5f), (load.IsDone, load.Progress));
        Frames();
        Assert.True(load.IsDone);
        Assert.Null(SceneObject.Find("logo"));
        Assert.NotNull(SceneObject.Find("hub"));
        Assert.NotNull(SceneObject.Find("menu"));

        Scenes.Load("Logo", onTop: true);
        Frames();
        Assert.NotNull(SceneObject.Find("logo"));
        Assert.Equal("Title", Scenes.Active.Name);
        Scenes.Load("Nowhere");
        Complaints.Take("Nowhere");
    }

    [Fact]
    public void A_copy_has_references_of_its_own_and_takes_over_the_layer()
    {
        Templates.Register("UI/Prefab/Card", () =>
        {
            Witness card = new();
            new Witness { Name = "label" }.Object.Parent = card.Object;
            return card;
        });
        SceneObject root = SceneObject.Spawn("root");
        root.Layer = 5;
        Template template = Templates.Find("ui/prefab/CARD")!;
        SceneObject one = template.Copy(root), two = template.Copy(root, copy => copy.Active = false);
        Assert.NotSame(one.Child("label"), two.Child("label"));
        Assert.Equal(("Card(Clone)", 5, 5), (one.Name, one.Layer, two.Child("label")!.Layer));
        Assert.False(two.ActiveInScene);
    }

    [Fact]
    public void Places_follow_their_parents()
    {
        SceneObject parent = SceneObject.Spawn("parent"), child = new("child") { Parent = parent };
        child.LocalPosition = new Vector3(0, 0, 1);
        parent.Position = new Vector3(1, 0, 0);
        parent.EulerAngles = new Vector3(0, 90, 0);
        parent.LocalScale = new Vector3(2);
        Assert.True(Vector3.Distance(new Vector3(3, 0, 0), child.Position) < 1e-5f);
        Assert.True(Vector3.Distance(Vector3.UnitX, child.Forward) < 1e-5f);

        child.SetParent(null, keepWorldPlace: true);
        Assert.True(Vector3.Distance(new Vector3(3, 0, 0), child.Position) < 1e-5f);
        foreach (Vector3 turn in new Vector3[] { new(0, 270, 0), new(30, 200, 0), new(300, 10, 45), new(0, 0, 90) })
        {
            child.EulerAngles = turn;
            Assert.True(Vector3.Distance(turn, child.EulerAngles) < 0.01f, $"{turn} became {child.EulerAngles}");
        }
    }

    [Fact]
    public void A_new_tween_of_a_value_takes_the_place_of_the_old_one()
    {
        SceneObject thing = SceneObject.Spawn("thing");
        float value = 0;
        bool first = false, second = false;
        Tween.Value(thing, "alpha", 0, 1, 1, v => value = v).Then(() => first = true);
        Frames(5);
        Assert.Equal(0.5f, value, 0.001f);
        Tween.Value(thing, "alpha", value, 0, 0.2f, v => value = v).With(Ease.OutCubic).Then(() => second = true);
        Frames(20);
        Assert.Equal((0, false, true), (value, first, second));

        Tween.Value(thing, "alpha", 0, 1, 1, v => value = v);
        thing.Destroy();
        Frames(20);
        Assert.Equal(0, value);
        foreach (Ease ease in Enum.GetValues<Ease>())
            Assert.Equal((0, 1), (MathF.Round(ease.At(0), 3), MathF.Round(ease.At(1), 3)));
    }
}
