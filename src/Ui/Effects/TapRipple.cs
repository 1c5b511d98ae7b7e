namespace Vellmarch.Ui.Effects;

/// <summary>A ring that spreads from the place of a touch, with a few sparks of brass.</summary>
public sealed class TapRipple : Widget
{
    private const int Sparks = 5;
    private const float Spread = 0.4f, Glimmer = 0.55f;

    protected override void OnStarted()
    {
        Sprite ring = Add("ripple", 64);
        ring.Scale = 0.25f;
        Play(ring.ScaleTo(1, Spread).With(Ease.OutCubic));
        Play(ring.FadeTo(0, Spread).With(Ease.InQuad));

        float turn = Random.Shared.NextSingle() * MathF.Tau;
        for (int i = 0; i < Sparks; i++)
        {
            Sprite spark = Add("glow", 12);
            (float sin, float cos) = MathF.SinCos(turn + i * MathF.Tau / Sparks);
            Play(spark.MoveTo(new Vector2(cos, sin) * (32 + 14 * Random.Shared.NextSingle()), Glimmer).With(Ease.OutCubic));
            Play(spark.FadeTo(0, Glimmer).With(Ease.InQuad));
        }
    }

    /// <summary>Plays a motion in real time, since touches do not follow the speed of the game.</summary>
    private static void Play(Tween tween) => tween.InRealTime = true;

    private Sprite Add(string name, float size)
    {
        Sprite sprite = new() { SpriteName = name, Size = new Vector2(size), Color = Palette.Gleam };
        Children.Add(sprite);
        return sprite;
    }
}
