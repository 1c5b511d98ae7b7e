using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Values of widgets on their way to others: <c>title.FadeTo(0, 0.2f).With(Ease.OutCubic)</c>. Starting one takes the place
/// of a running one of the same value. For a widget that a layout has left out, only the time passes.
/// </summary>
public static class Motions
{
    /// <summary>Changes the alpha of the widget and everything below it.</summary>
    public static Tween FadeTo(this Widget? widget, float alpha, float seconds) =>
        widget is null ? Nothing(seconds) : Tween.Value(widget, "alpha", widget.Alpha, alpha, seconds, value => widget.Alpha = value);

    public static Tween MoveTo(this Widget? widget, Vector2 position, float seconds) =>
        widget is null
            ? Nothing(seconds)
            : Tween.Value(widget, "position", widget.Position, position, seconds, value => widget.Position = value);

    public static Tween MoveTo(this Widget? widget, float x, float y, float seconds) => widget.MoveTo(new Vector2(x, y), seconds);

    /// <summary>Moves it by a way that is counted from where it is now.</summary>
    public static Tween MoveBy(this Widget? widget, float x, float y, float seconds) =>
        widget.MoveTo((widget?.Position ?? default) + new Vector2(x, y), seconds);

    public static Tween ScaleTo(this Widget? widget, float scale, float seconds) => widget.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this Widget? widget, Vector2 scale, float seconds) =>
        widget is null
            ? Nothing(seconds)
            : Tween.Value(
                widget, "scale", widget.Object.LocalScale, new Vector3(scale, 1), seconds, value => widget.Object.LocalScale = value);

    public static Tween ColorTo(this Widget? widget, Color color, float seconds) =>
        widget is null ? Nothing(seconds) : Tween.Value(widget, "color", widget.Color, color, seconds, value => widget.Color = value);

    /// <summary>Grows from a smaller scale and out of nothing, as what pops up does.</summary>
    public static Tween PopIn(this Widget? widget, float seconds = 0.35f, float from = 0.75f)
    {
        widget?.Scale = from;
        widget?.Alpha = 0;
        widget.FadeTo(1, seconds);
        return widget.ScaleTo(1, seconds).With(Ease.OutExpo);
    }

    private static Tween Nothing(float seconds) => Tween.Run(new object(), "nothing", seconds, static _ => { });
}
