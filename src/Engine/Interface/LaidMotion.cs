using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// A motion of a widget that its layout has set up. It can be played, played backwards, and put back to its start; switched
/// off it leaves the value where it is.
/// </summary>
public abstract class LaidMotion : Component
{
    private float place;

    public float Seconds { get; set; } = 0.3f;

    public float Delay { get; set; }

    public Ease Ease { get; set; }

    /// <summary>Begins again at its end.</summary>
    public bool Loops { get; set; }

    /// <summary>Goes back the same way at its end; with <see cref="Loops"/> to and fro.</summary>
    public bool Returns { get; set; }

    /// <summary>Plays whenever the widget is shown or the motion is switched on.</summary>
    public bool PlaysWhenShown { get; set; } = true;

    /// <summary>Called at the end of the way, in either direction.</summary>
    public Action? Finished { get; set; }

    /// <summary>Goes on to the end from where it is.</summary>
    public void Play() => Run(1);

    /// <summary>Goes back to the start from where it is.</summary>
    public void PlayBack() => Run(0);

    public void ToStart()
    {
        Tween.Stop(this);
        MoveTo(0);
    }

    public void Stop() => Tween.Stop(this);

    /// <summary>Sets the value to a part of the way.</summary>
    protected abstract void Show(Widget widget, float part);

    protected override void OnEnabled()
    {
        if (!PlaysWhenShown)
            return;
        ToStart();
        Play();
    }

    protected override void OnDisabled() => Stop();

    private void Run(float end)
    {
        float start = place;
        Tween way = Tween.Value(this, "way", start, end, Seconds * Math.Abs(end - start), MoveTo).With(Ease, Delay);
        (way.Loops, way.Returns) = (Loops, Returns);
        way.Then(() => Finished?.Invoke());
    }

    private void MoveTo(float part)
    {
        place = part;
        if (Object.Get<Widget>() is { } widget)
            Show(widget, part);
    }
}

public sealed class AlphaMotion : LaidMotion
{
    public float From { get; set; }

    public float To { get; set; } = 1;

    protected override void Show(Widget widget, float part) => widget.Alpha = float.Lerp(From, To, part);
}

public sealed class PlaceMotion : LaidMotion
{
    public Vector2 From { get; set; }

    public Vector2 To { get; set; }

    protected override void Show(Widget widget, float part) => widget.Position = Vector2.Lerp(From, To, part);
}

public sealed class ScaleMotion : LaidMotion
{
    public float From { get; set; }

    public float To { get; set; } = 1;

    protected override void Show(Widget widget, float part) => widget.Scale = float.Lerp(From, To, part);
}

public sealed class ColorMotion : LaidMotion
{
    public Color From { get; set; } = Color.White;

    public Color To { get; set; } = Color.White;

    protected override void Show(Widget widget, float part) => widget.Color = Color.Lerp(From, To, part);
}
