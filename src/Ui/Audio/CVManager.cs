using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Audio;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Audio;

/// <summary>
/// Lets units speak, as loud as the player wants voices to be. Units without a voice, and the player's own figures, are silent.
/// </summary>
public static class CVManager
{
    private const float Overlap = 0.05f;

    private static readonly Dictionary<int, SpeakUnit> speakers = [];
    private static MusicPlayer? mp;

    static CVManager() => Loop.AddReset(speakers.Clear);

    /// <summary>The source of all voices, in all scenes.</summary>
    public static MusicPlayer getMusicPlayer()
    {
        if (!mp)
        {
            mp = SceneObject.Spawn("Character Voice").Add<MusicPlayer>();
            mp.Object.KeepAcrossScenes();
            SetVolume(-1);
        }
        return mp;
    }

    /// <param name="volRate">From 0 to 1; a negative value stands for the player's setting.</param>
    public static void SetVolume(float volRate) =>
        getMusicPlayer().setMusicVolume(volRate < 0 ? ClientData.instance.systemSetting.Volumn_CV / 100f : volRate, 0);

    /// <summary>Lets a unit of the battle speak, over all others.</summary>
    /// <returns>The number of the line that it spoke for the event; -1 when it is silent.</returns>
    public static int CVSpeak(SpeakEvent speakEvent, Unit target)
    {
        int num = Random.Shared.Next(speakEvent switch
        {
            SpeakEvent.beenAttacked => 2,
            SpeakEvent.beforeAttack or SpeakEvent.CVAttack => 3,
            _ => 1,
        });
        return PlayVoice(target.UnitID, speakEvent, num) ? num : -1;
    }

    /// <returns>Whether the unit has a line for the event.</returns>
    public static bool PlayVoice(int speakerID, SpeakEvent voiceEvent, int num)
    {
        if (Find(speakerID, voiceEvent, num) is not { } voice)
            return false;
        getMusicPlayer().playNoFade(voice);
        return true;
    }

    /// <summary>Plays a line that cuts off the one before it, for units that are clicked again and again.</summary>
    public static void PlayVoiceOvershadow(int speakerID, SpeakEvent voiceEvent, int num)
    {
        if (Find(speakerID, voiceEvent, num) is { } voice)
            getMusicPlayer().playMusic(voice, Overlap, Overlap);
    }

    private static Sound? Find(int speakerID, SpeakEvent voiceEvent, int num)
    {
        if (!speakers.TryGetValue(speakerID, out SpeakUnit? speaker))
            speakers[speakerID] = speaker = new SpeakUnit(speakerID);
        return speaker.hasVoice ? speaker.GetVoice(voiceEvent, num) : null;
    }
}

/// <summary>The recorded lines of a unit.</summary>
public sealed class SpeakUnit(int id)
{
    private readonly string? fileRoot = ClientData.GetUnitData(id) is { } row ? row.GetCVPath() : $"Unit/CV/{id}/{id}_";

    private bool? cvAvailability;

    /// <summary>Whether the unit has a voice: every unit with one has a line for the beginning of a battle.</summary>
    public bool hasVoice => cvAvailability ??= id >= 1 && !UnitDataObject.IsMyMainUnit(id) && GetVoice(SpeakEvent.stage, 0) != null;

    public Sound? GetVoice(SpeakEvent content, int num) =>
        fileRoot is null ? null : FileManager.LoadAsset<Sound>($"{fileRoot}{content}_{num}");
}
