using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Effects;

/// <summary>Shows effects in the scene, and dims its light around what must be looked at.</summary>
public static class FX
{
    private const float Dark = 0.2f;

    private static SceneLight? light;

    private static SceneLight Light => light ? light : light = SceneObject.Spawn("Scene Light").Add<SceneLight>();

    /// <summary>Shows an effect at a place; null if there is none of that name.</summary>
    public static SceneObject? Spark(string effect, Vector3 place)
    {
        SceneObject? made = FileManager.LoadFX(effect)?.Copy().Spawn();
        made?.Position = place;
        return made;
    }

    /// <summary>Dims the light of the scene.</summary>
    /// <param name="share">What is left of the light.</param>
    public static void DarkScene(float time, float share = Dark) => Light.Turn(1, Light.Dimmed = Math.Min(1, share), time);

    public static void LightScene(float time) => Light.Turn(Light.Dimmed, 1, time, Calm.Rest);

    [FixedName]
    public static void LightSceneInstantly() => Light.Turn(1, 1, 0);

    /// <summary>The light of one scene, which gets its own brightness back when the scene ends.</summary>
    private sealed class SceneLight : Component
    {
        private readonly Color ambient = Engine.World.Light.Ambient;

        /// <summary>What is left of the light now.</summary>
        private float now = 1;

        /// <summary>To what it was dimmed last.</summary>
        public float Dimmed { get; set; } = Dark;

        /// <param name="from">Where it begins, unless a jump there would be a flash.</param>
        /// <param name="rest">Seconds before it begins where calm is needed.</param>
        public void Turn(float from, float to, float seconds, float rest = 0)
        {
            if (Calm.IsNeeded)
                from = now;
            Shine(seconds > 0 ? from : to);
            Tween.Value(this, "light", from, to, seconds, Shine).Calmly(rest);
        }

        protected override void OnDestroyed() => Shine(1);

        private void Shine(float share)
        {
            now = share;
            Engine.World.Light.Ambient = new Color(ambient.R * share, ambient.G * share, ambient.B * share);
        }
    }
}
