using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Stories;

/// <summary>Fades of a story. They keep their time however fast the battle runs in which it is told.</summary>
internal static class StoryFades
{
    public static Tween Appear(this Widget widget, float seconds)
    {
        widget.Show();
        widget.Alpha = 0;
        return widget.FadeTo(1, seconds).AtOwnPace();
    }

    public static Tween Vanish(this Widget widget, float seconds) => widget.FadeTo(0, seconds).AtOwnPace().Then(widget.Hide);

    public static void Turn(this Widget widget, Color color, float seconds)
    {
        Tween.Stop(widget, "color");
        if (seconds > 0)
            widget.ColorTo(color, seconds).AtOwnPace();
        else
            widget.Color = color;
    }

    public static Tween AtOwnPace(this Tween tween)
    {
        tween.InRealTime = true;
        return tween;
    }
}
