namespace Vellmarch.Ui.Audio;

/// <summary>Plays its own music while its object is shown; afterwards the music of the lobby's theme returns.</summary>
public sealed class SwitchBGM : Component
{
    public string BGMPath { get; set; } = "";

    public float fadeIn { get; set; } = 0.5f;

    public float fadeOut { get; set; } = 0.5f;

    private static string? ThemeMusic =>
        ClientData.instance.userData is { } account ? ClientData.GetThemesDate(account.lobbyID)?.bgmPath : null;

    protected override void OnEnabled() => MusicManager.play(BGMPath, fadeOut, fadeIn);

    protected override void OnDisabled() => MusicManager.play(ThemeMusic, fadeOut, fadeIn);
}
