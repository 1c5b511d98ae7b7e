using Vellmarch.Engine.Audio;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Audio;

/// <summary>The game's music: one track at a time, by its name, across all scenes.</summary>
public static class MusicManager
{
    private const string Everyday = "base";

    private static MusicPlayer? mp;

    static MusicManager() => Loop.AddReset(static () => current = "");

    /// <summary>The name of the track, if it was started by its name; "" while there is no music.</summary>
    public static string current { get; private set; } = "";

    /// <summary>The object that the music comes from.</summary>
    public static SceneObject getMusicEmitter() => getMusicPlayer().Object;

    public static MusicPlayer getMusicPlayer()
    {
        if (!mp)
        {
            mp = SceneObject.Spawn("Music Emitter").Add<MusicPlayer>();
            mp.Object.KeepAcrossScenes();
            mp.setLoop(true);
        }
        return mp;
    }

    /// <summary>Fades over to a track; without a name it is the everyday one.</summary>
    public static void play(string? name, float fadeOut, float fadeIn)
    {
        name = string.IsNullOrEmpty(name) ? Everyday : name;
        if (FileManager.LoadBGM(name) is not { } track)
        {
            Log.Warning($"There is no music '{name}'.");
            return;
        }
        // Pages and scenes often ask for the track that is playing already.
        if (name == current && getMusicPlayer() is { IsPlaying: true } player && player.Track == track)
            setLoop(true);
        else
            play(track, fadeOut, fadeIn);
        current = name;
    }

    public static void play(Sound track, float fadeOut, float fadeIn)
    {
        getMusicPlayer().playMusic(track, fadeOut, fadeIn);
        setLoop(true);
    }

    /// <summary>Sets whether the track repeats; by default it does.</summary>
    public static void setLoop(bool loops) => getMusicPlayer().setLoop(loops);

    public static void pause() => getMusicPlayer().pauseMusic();

    public static void unpause() => getMusicPlayer().unpauseMusic();

    public static void stop(float fadeOut)
    {
        getMusicPlayer().stopMusic(fadeOut);
        current = "";
    }

    public static void setVolume(float volume, float duration) => getMusicPlayer().setMusicVolume(volume, duration);
}
