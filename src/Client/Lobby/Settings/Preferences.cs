using Vellmarch.Engine.Audio;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>Applies the player's settings, for every page that offers or follows them.</summary>
internal static class Preferences
{
    private const string NoStrangers = "noRandomAlly";

    private static SystemSetting Kept => ClientData.instance.systemSetting;

    /// <summary>Whether a stranger may help where the player has chosen no friend. Each account keeps its own choice.</summary>
    public static bool TakesStrangers
    {
        get => ClientFlag.Get(NoStrangers) < 1;
        set => ClientFlag.Set(NoStrangers, value ? 0 : 1);
    }

    /// <summary>The volume in percent, rounded down. The small addition lets a stored volume come back unchanged.</summary>
    public static int PercentOf(float volume) => (int)(volume * 100 + 0.01f);

    public static void SetMusicVolume(float volume) => MusicManager.setVolume(volume, 0);

    public static void SetEffectsVolume(float volume)
    {
        SystemSFX.GetInstance().setSFXVolume(volume);
        Listener.Volume = volume;
    }

    public static void EnableReminders(bool on)
    {
        Kept.isEnablePush = on;
        ClientData.instance.SaveSystemSetting();
        PushHelper.instance?.StartSync();
    }

    public static void ShowBuffEffects(bool on)
    {
        Kept.isDisableBuffFX = !on;
        ClientData.instance.SaveSystemSetting();
    }
}
