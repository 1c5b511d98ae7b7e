using Vellmarch.Client.Data;
using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Client.Audio;

/// <summary>Plays short sounds by their path, as loud as the player wants effects to be. Each scene has its own.</summary>
public sealed class SystemSFX : Component
{
    private static SystemSFX? ins;

    private AudioSource source = null!;

    public static SystemSFX GetInstance() => ins ? ins : ins = SceneObject.Spawn("_SystemSFXManager").Add<SystemSFX>();

    public static void Play(string? clipName) => Play(GetSFX(clipName));

    public static void Play(Sound? clip) => GetInstance().source.PlayOneShot(clip);

    /// <summary>Plays a sound where a unit stands.</summary>
    public static void Play(AudioSource place, Sound? clip)
    {
        place.Volume = GetInstance().getSFXVolume;
        place.PlayOneShot(clip);
    }

    public static Sound? GetSFX(string? name) => string.IsNullOrEmpty(name) ? null : Takes.Choose(name);

    public float getSFXVolume => source.Volume;

    public void setSFXVolume(float volume) => source.Volume = Math.Clamp(volume, 0, 1);

    /// <summary>Takes over the player's setting, for these sounds and for everything that is heard in the world.</summary>
    public void RefreshVolume()
    {
        setSFXVolume(ClientData.instance.systemSetting.Volumn_System / 100f);
        Listener.Volume = getSFXVolume;
    }

    protected override void OnCreated() => source = Object.GetOrAdd<AudioSource>();

    protected override void OnEnabled() => RefreshVolume();

    /// <summary>Some sounds were recorded more than once, so that repeats do not tire: "Hit", "Hit_2", "Hit_3".</summary>
    private static class Takes
    {
        private const int Most = 4;

        public static Sound? Choose(string name)
        {
            if (FileManager.LoadSFX(name) is not { } first)
                return null;
            int count = 1;
            while (count < Most && Engine.Assets.AssetStore.Exists<Sound>(TakeOf(name, count + 1)))
                count++;
            int take = Random.Shared.Next(count) + 1;
            return take == 1 ? first : FileManager.LoadSFX(TakeOf(name, take));
        }

        private static string TakeOf(string name, int take) =>
            (name.Contains("SFX/", StringComparison.OrdinalIgnoreCase) ? name : "SFX/" + name) + "_" + take;
    }
}
