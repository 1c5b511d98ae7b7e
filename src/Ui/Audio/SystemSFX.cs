using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Audio;

/// <summary>Plays short sounds by their path, as loud as the player wants effects to be. Each scene has its own.</summary>
public sealed class SystemSFX : Component
{
    private const int MostTakes = 4;

    /// <summary>Seconds within which the same sound of several units is heard once.</summary>
    private const double Together = 0.05;

    private static SystemSFX? ins;

    /// <summary>
    /// Sounds by the requested path; none for a path without any. Some exist in several takes, so that
    /// repeats do not tire: "Hit", "Hit_2", "Hit_3".
    /// </summary>
    private readonly Dictionary<string, Sound[]> AudioClips = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Where and when each sound of a unit was played last, by its path.</summary>
    private readonly Dictionary<string, (AudioSource Place, double Time)> lastPlayed = [];

    private AudioSource source = null!;

    /// <summary>The frame in which something was played last.</summary>
    private int heardIn = -1;

    public static SystemSFX GetInstance() => ins ? ins : ins = SceneObject.Spawn("_SystemSFXManager").Add<SystemSFX>();

    public static void Play(string? clipName) => Play(GetSFX(clipName));

    public static void Play(Sound? clip)
    {
        if (clip is null)
            return;
        SystemSFX all = GetInstance();
        all.heardIn = Clock.Frame;
        all.source.PlayOneShot(clip);
    }

    /// <summary>Plays the sound of a press, unless what it did has been heard already.</summary>
    public static void Answer(string clipName)
    {
        if (GetInstance().heardIn != Clock.Frame)
            Play(clipName);
    }

    /// <summary>
    /// Plays a sound where a unit stands: any take of it, since units keep only the first. Units that land together are heard once.
    /// </summary>
    public static void Play(AudioSource place, Sound? clip)
    {
        SystemSFX all = GetInstance();
        place.Volume = all.getSFXVolume;
        place.IgnoresListenerVolume = true;
        string path = clip?.Path ?? "";
        if (all.lastPlayed.TryGetValue(path, out (AudioSource Place, double Time) last) && last.Place != place
            && last.Time + Together > Clock.RealTime)
            return;
        all.lastPlayed[path] = (place, Clock.RealTime);
        place.PlayOneShot(GetSFX(path) ?? clip);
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

    protected override void OnCreated()
    {
        source = Object.GetOrAdd<AudioSource>();
        // Its own volume follows the setting already.
        source.IgnoresListenerVolume = true;
    }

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
