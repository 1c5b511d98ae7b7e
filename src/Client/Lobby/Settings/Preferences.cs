using Vellmarch.Engine.Audio;
using Vellmarch.Session.Net;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>Applies the settings for sound and notices, for every page that offers them.</summary>
internal static class Preferences
{
    private static SystemSetting Kept => ClientData.instance.systemSetting;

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
