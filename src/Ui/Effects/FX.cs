namespace Vellmarch.Ui.Effects;

/// <summary>Dims the light of the scene around what must be looked at, and brings it back.</summary>
public static class FX
{
    private const float Dark = 0.2f;

    /// <summary>
    /// Seconds for which it stays dark after an action in a battle that runs faster than usual. The next action mostly begins before they
    /// are over. Otherwise the whole window would flash with each of them, which more than three times a second is dangerous to some.
    /// </summary>
    private const float Calm = 0.7f;

    private static SceneLight? light;
    private static float left = Dark;

    private static bool IsHasty => Clock.Scale > 1;

    private static SceneLight Light => light ? light : light = SceneObject.Spawn("Scene Light").Add<SceneLight>();

    /// <summary>Dims the light of the scene.</summary>
    /// <param name="share">What is left of the light.</param>
    public static void DarkScene(float time, float share = Dark) =>
        Light.Turn(IsHasty ? Light.Share : 1, left = Math.Min(1, share), time);

    public static void LightScene(float time) => Light.Turn(IsHasty ? Light.Share : left, 1, time, IsHasty ? Calm : 0);

    [FixedName]
    public static void LightSceneInstantly() => Light.Turn(1, 1, 0);

    /// <summary>The light of one scene, which gets its own brightness back when the scene ends.</summary>
    private sealed class SceneLight : Component
    {
        private readonly Color ambient = Engine.World.Light.Ambient;

        /// <summary>What is left of the light now.</summary>
        public float Share { get; private set; } = 1;

        /// <param name="rest">Real seconds before it begins.</param>
        public void Turn(float from, float to, float seconds, float rest = 0)
        {
            Shine(seconds > 0 ? from : to);
            Tween turn = Tween.Value(this, "light", from, to, seconds, Shine);
            (turn.InRealTime, turn.Delay) = (IsHasty, rest);
        }

        protected override void OnDestroyed() => Shine(1);

        private void Shine(float share)
        {
            Share = share;
            Engine.World.Light.Ambient = new Color(ambient.R * share, ambient.G * share, ambient.B * share);
        }
    }
}
