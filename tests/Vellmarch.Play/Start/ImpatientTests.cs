using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Testing;

namespace Vellmarch.Tests.Play;

/// <summary>
/// A hand that presses whatever comes next from its first picture on, again and again. The driver of the other tests waits until presses
/// count, and would not notice how long that takes.
/// </summary>
public class ImpatientTests : PlayTest
{
    /// <summary>From this opacity on, a page that comes or goes hides what lies behind it.</summary>
    private const float Hides = 0.5f;

    /// <summary>What can be pressed anywhere, and leads on to what the hand wants.</summary>
    private static readonly string[] OnTheWay = ["answer 1", "read on", "hurry"];

    private double pressedAt;

    [Theory]
    [InlineData(0.25)]
    [InlineData(0.4)]
    public void No_press_is_lost_later_than_a_second_after_what_it_hits_has_come_into_view(double pause)
    {
        foreach (string button in (string[])["begin", "no", "enter", "agree", "accept", "male", "random name", "create"])
            Press(button, pause);
        Teacher.KnowAll();
        foreach (string button in (string[])["march on", "set out", "to battle"])
            Press(button, pause);
        WinBattle();
        Press("continue", pause);
        Press("to battle", pause);
    }

    /// <summary>Presses where the hand is, or on what it wants, until that counts.</summary>
    private void Press(string what, double pause)
    {
        Widget? seen = null;
        for (double begun = Clock.RealTime, since = begun; ;)
        {
            Assert.True(Clock.RealTime - begun < 120, $"'{what}' does not come. {Sight.Describe()}");
            Player.Step();
            Widget? now = OnTheWay.Prepend(what).Select(Look).FirstOrDefault(static found => found is not null);
            if (now != seen)
                (seen, since) = (now, Clock.RealTime);
            if (Clock.RealTime - pressedAt < pause)
                continue;
            pressedAt = Clock.RealTime;
            Pointer.Press();
            Player.Step();
            bool isHeard = now is null || IsAt(now, Pointer.Pressed), isDone = IsAt(Sight.Find(what), Pointer.Pressed);
            Pointer.Release();
            Player.Step();
            Assert.True(isHeard || pressedAt - since <= 1, $"'{now?.Name}' is deaf on the way to '{what}'.");
            if (isDone)
                return;
        }
    }

    /// <summary>Leads the hand to something that is in view, unless it is there already, and finds it if nothing hides it.</summary>
    private Widget? Look(string what)
    {
        if (Sight.Find(what) is not { } found || !Sight.IsInView(found))
            return null;
        found = found.Object.GetAbove<Button>() ?? found;
        if (!found.IsHitAt(Pointer.Position))
        {
            Pointer.MoveTo(found);
            Player.Step();
        }
        return IsAt(found, Pointer.Over?.Object) || (Pointer.Over is { } front && OpacityOf(front) < Hides) ? found : null;
    }

    private static bool IsAt(Widget? found, SceneObject? touched) =>
        found is not null && touched is not null && (touched.IsWithin(found.Object) || found.Object.IsWithin(touched));

    private static float OpacityOf(Widget widget)
    {
        float opacity = 1;
        for (SceneObject? part = widget.Object; part is not null; part = part.Parent)
            opacity *= part.Get<Widget>()?.Alpha ?? 1;
        return opacity;
    }
}
