using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Testing;

/// <summary>
/// Plays as a player at the screen would: looks for things by their name or by the words on them, presses them, and waits
/// for what comes. Time moves only inside these calls, so minutes of play take moments; what other threads do for the game
/// is awaited in between.
/// </summary>
public sealed class Driver
{
    private const int MostScrolls = 200;

    private Vector2 tappedAt = new(float.NaN);

    /// <summary>Seconds of a frame.</summary>
    public float Frame { get; set; } = 1 / 30f;

    /// <summary>Seconds of game time after which a wait fails.</summary>
    public float Limit { get; set; } = 60;

    /// <summary>Real time that a single answer from outside may take. Without any, the game goes on while answers are late.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>What the program has complained of, for the message when something does not come.</summary>
    public IReadOnlyList<string> Complaints { get; init; } = [];

    // ---- Time

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            BackgroundWork.AwaitAll(Patience);
            Loop.Step(Frame);
        }
    }

    public void Wait(float seconds) => Step((int)MathF.Ceiling(seconds / Frame));

    /// <exception cref="TimeoutException">It did not happen; the message tells what the screen shows.</exception>
    public void WaitUntil(string what, Func<bool> condition)
    {
        for (float waited = 0; !condition(); waited += Frame)
        {
            if (waited > Limit)
                throw new TimeoutException($"Waited {Limit} s in vain for {what}.{LastComplaints} The screen shows:{Sight.Describe()}");
            Step();
        }
    }

    // ---- Eyes

    public bool Sees(string what) => Sight.Find(what) is { } found && Sight.IsInView(found);

    /// <summary>Waits until something is shown.</summary>
    public Widget Find(string what)
    {
        WaitUntil($"'{what}' to be shown", () => Sight.Find(what) != null);
        return Sight.Find(what)!;
    }

    /// <summary>Waits until something has gone.</summary>
    public void WaitUntilGone(string what) => WaitUntil($"'{what}' to go", () => Sight.Find(what) is null);

    /// <summary>The first words on something, or below it.</summary>
    public string TextOf(string what) => TextOf(Find(what));

    public string TextOf(Widget widget) =>
        widget.Object.GetAllBelow<Widget>().Select(Sight.WordsOn).FirstOrDefault(static words => !string.IsNullOrEmpty(words)) ?? "";

    // ---- Hands

    /// <summary>Presses something as soon as it is shown and nothing covers it; in a list it is scrolled to first.</summary>
    public void Press(string what)
    {
        Widget found = MeantBy(Find(what));
        WaitUntil($"the way to '{what}' to be free", () =>
        {
            // Pages may rebuild their cards during the wait.
            if (!found || !found.IsRunning)
                found = Sight.Find(what) is { } other ? MeantBy(other) : found;
            return found && Reach(found);
        });
        Tap();
    }

    public void Press(Widget widget)
    {
        WaitUntil($"the way to '{widget.Name}' to be free", () => Reach(widget));
        Tap();
    }

    /// <summary>Presses a thing in the world where the player's camera shows it.</summary>
    public void Press(SceneObject thing)
    {
        WaitUntil($"the way to '{thing.Name}' to be free", () =>
        {
            if (Camera.All.LastOrDefault(static camera => camera.Target is null) is not { } camera)
                return false;
            Vector3 pixel = camera.ToScreen(thing.Position);
            MoveTo(Interface.Screen.ToUnits(new Vector2(pixel.X, pixel.Y)));
            return !Pointer.IsResting && Pointer.Target == thing;
        });
        Tap();
    }

    /// <summary>Takes something with the pointer and lets it go over something else.</summary>
    /// <param name="held">The seconds for which it is held before it is moved.</param>
    public void Drag(string what, string onto, float held = 0)
    {
        Widget taken = Find(what), place = Find(onto);
        WaitUntil($"the way to '{what}' to be free", () => Reach(taken));
        Pointer.Press();
        Step();
        Wait(held);
        MoveTo(place.TouchPoint);
        Step();
        Pointer.Release();
        Step(2);
    }

    /// <summary>Writes into a field.</summary>
    public void Write(string field, string text)
    {
        Press(field);
        Keys.Type(text);
        Step();
    }

    public void Tap(Key key)
    {
        WaitForRest();
        Keys.Tap(key);
        Step(2);
    }

    /// <summary>Waits as long as a player needs to see what has just come.</summary>
    private void WaitForRest() => WaitUntil("presses to count", static () => !Pointer.AreKeysResting);

    private string LastComplaints => Complaints.Count == 0 ? "" : $"\nThe log says:\n  {string.Join("\n  ", Complaints.TakeLast(5))}\n";

    /// <summary>Presses where the pointer is, and not so soon after a press there that both would be a double click.</summary>
    private void Tap()
    {
        if (Pointer.Position == tappedAt)
            WaitUntil("a new press", static () => Clock.RealTime - Pointer.LastPress > Pointer.DoubleClick);
        tappedAt = Pointer.Position;
        Pointer.Press();
        Step();
        Pointer.Release();
        Step(2);
    }

    private void MoveTo(Vector2 point)
    {
        Pointer.MoveTo(point);
        Step();
    }

    /// <summary>The button itself, where its words stand beside it.</summary>
    private static Widget MeantBy(Widget found) =>
        found.Object.GetAbove<Button>() is { } button && !button.IsHitAt(found.TouchPoint) ? button : found;

    /// <summary>Puts the pointer onto a widget, and tells whether a press would reach it.</summary>
    private bool Reach(Widget widget)
    {
        if (!widget.IsRunning)
            return false;
        for (int i = 0; i < MostScrolls && !Sight.IsInView(widget) && widget.Object.GetAbove<ScrollView>() is { } list; i++)
        {
            Vector2 middle = list.ToInterface(list.ClipBox.Center), way = widget.TouchPoint - middle;
            MoveTo(middle);
            Pointer.Wheel(list.Axis == ScrollAxis.Horizontal ? -MathF.Sign(way.X) : MathF.Sign(way.Y));
            Step(6);
        }
        MoveTo(widget.TouchPoint);
        return !Pointer.IsResting && Pointer.Over is { } over
            && (over.Object.IsWithin(widget.Object) || widget.Object.IsWithin(over.Object));
    }
}
