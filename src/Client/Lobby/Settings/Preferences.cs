using Vellmarch.Client.Audio;
using Vellmarch.Engine.Audio;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>Sets what the player hears and is told, for every place that offers it.</summary>
internal static class Preferences
{
    private static SystemSetting Kept => ClientData.instance.systemSetting;

    /// <summary>Only what is reached counts; a hair's breadth is allowed, so that a stored volume comes back as it was.</summary>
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
