using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Ui.Effects;

/// <summary>Motions with their sounds, and fades of everything that is seen or heard. Sounds are given by their path, or "".</summary>
public static class SoundedMotions
{
    /// <summary>The depth above all pages and windows.</summary>
    private const int Foremost = 1000;

    extension(MiscUtilities)
    {
        public static void SlideIn(Widget? GO, Vector2 start, Vector2 end, float time, string sound)
        {
            GO?.Position = start;
            GO.MoveTo(end, time).With(Ease.InOutSine);
            Play(sound);
        }

        [FixedName]
        public static void PopUp(Widget? GO, float time, string sound)
        {
            GO?.Scale = 0;
            GO.ScaleTo(1, time).With(Ease.InOutSine);
            Play(sound);
            FadeIn(GO, 0, time, "");
        }

        public static void FadeIn(Widget? GO, float start, float time, string sound)
        {
            GO?.Alpha = start;
            GO.FadeTo(1, time);
            Play(sound);
        }

        [FixedName]
        public static IEnumerator DelayedLambda0Arg(float delay, Action action)
        {
            yield return Wait.Seconds(delay);
            action();
        }

        /// <summary>Lays a colour over the whole picture and changes it to another, whatever the speed of the game.</summary>
        public static IEnumerator Fade(float fadeSecond, Color fadeFromColor, Color fadeToColor, Action? finishCallBack = null)
        {
            Sprite veil = new() { SpriteName = SpriteAtlas.Plain, Size = Screen.Visible.Size, Color = fadeFromColor };
            Panel above = new() { Name = nameof(Fade), OnTop = true, Depth = Foremost };
            above.Children.Add(veil);
            above.Object.Spawn();
            try
            {
                Tween fade = veil.ColorTo(fadeToColor, fadeSecond);
                fade.InRealTime = true;
                yield return fade;
            }
            finally
            {
                above.Destroy();
            }
            finishCallBack?.Invoke();
        }

        /// <summary>Makes everything that is heard louder or softer, whatever the speed of the game.</summary>
        [FixedName]
        public static IEnumerator FadeGlobalSound(float fadeSecond, float from, float to, Action? finishCallBack = null)
        {
            Tween fade = Tween.Value(typeof(Listener), nameof(Listener.Volume), from, to, fadeSecond, volume => Listener.Volume = volume);
            fade.InRealTime = true;
            yield return fade;
            finishCallBack?.Invoke();
        }
    }

    private static void Play(string sound)
    {
        if (sound != "")
            SystemSFX.Play(sound);
    }
}
