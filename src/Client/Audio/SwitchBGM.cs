using Vellmarch.Engine;

namespace Vellmarch.Client.Audio;

/// <summary>Has music of its own while its object is shown; afterwards the lobby's music returns.</summary>
public sealed class SwitchBGM : Component
{
    /// <summary>The music of the lobby's theme; set by whoever knows the themes.</summary>
    public static Func<string> LobbyMusic { get; set; } = static () => "";

    public string BGMPath { get; set; } = "";

    public float fadeIn { get; set; } = 0.5f;

    public float fadeOut { get; set; } = 0.5f;

    protected override void OnEnabled() => MusicManager.play(BGMPath, fadeOut, fadeIn);

    protected override void OnDisabled() => MusicManager.play(LobbyMusic(), fadeOut, fadeIn);
}
