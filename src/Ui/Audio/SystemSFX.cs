using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Audio;

/// <summary>Plays short sounds by their path, as loud as the player wants effects to be. Each scene has its own.</summary>
public sealed class SystemSFX : Component
{
    private const int MostTakes = 4;

    private static SystemSFX? ins;

    /// <summary>
    /// Sounds by the requested path; none for a path without any. Some exist in several takes, so that
    /// repeats do not tire: "Hit", "Hit_2", "Hit_3".
    /// </summary>
    private readonly Dictionary<string, Sound[]> AudioClips = new(StringComparer.OrdinalIgnoreCase);

    private AudioSource source = null!;

    public static SystemSFX GetInstance() => ins ? ins : ins = SceneObject.Spawn("_SystemSFXManager").Add<SystemSFX>();

    public static void Play(string? clipName) => Play(GetSFX(clipName));

    public static void Play(Sound? clip) => GetInstance().source.PlayOneShot(clip);

    /// <summary>Plays a sound where a unit stands: any take of it, since units keep only one.</summary>
    public static void Play(AudioSource place, Sound? clip)
    {
        place.Volume = GetInstance().getSFXVolume;
        place.PlayOneShot(GetSFX(clip?.Path) ?? clip);
    }

    /// <summary>The sound at a path, any of its takes; null when there is none.</summary>
    public static Sound? GetSFX(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        Dictionary<string, Sound[]> known = GetInstance().AudioClips;
        if (!known.TryGetValue(name, out Sound[]? takes))
            known[name] = takes = FindTakes(name);
        return takes.Length == 0 ? null : takes[Random.Shared.Next(takes.Length)];
    }

    public float getSFXVolume => source.Volume;

    /// <param name="duration">Effects are too short to fade: the volume changes at once.</param>
    public void setSFXVolume(float volume, float duration = 0) => source.Volume = Math.Clamp(volume, 0, 1);

    /// <summary>Takes over the player's setting, for these sounds and for everything that is heard in the world.</summary>
    public void RefreshVolume()
    {
        setSFXVolume(ClientData.instance.systemSetting.Volumn_System / 100f);
        Listener.Volume = getSFXVolume;
    }

    protected override void OnCreated() => source = Object.GetOrAdd<AudioSource>();

    protected override void OnEnabled() => RefreshVolume();

    private static Sound[] FindTakes(string name)
    {
        if (FileManager.LoadSFX(name) is not { } first)
            return [];
        string path = FileManager.SFXPath(name);
        return
        [
            first,
            .. Enumerable.Range(2, MostTakes - 1).Select(take => $"{path}_{take}")
                .TakeWhile(AssetStore.Exists<Sound>).Select(take => FileManager.LoadSFX(take)!),
        ];
    }
}
