namespace Vellmarch.Client.Stories;

/// <summary>The fades of a story. They run in real time, whatever the speed of the battle below it.</summary>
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
