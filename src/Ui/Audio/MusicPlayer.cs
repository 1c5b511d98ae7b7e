using Vellmarch.Engine.Audio;

namespace Vellmarch.Ui.Audio;

public enum MusicPlayerStatus
{
    Playing,
    FadingOut,
    FadingIn,
}

/// <summary>Fades from one track to the next, and to silence.</summary>
public sealed class MusicPlayer : Component
{
    /// <summary>Seconds in which a second start of the same track is left out.</summary>
    private const float Echo = 0.5f;

    private AudioSource source = null!;
    private (Sound? Track, double Since) lastOver;
    private Sound? nextclip;
    private double fadeStart, smoothVolumeStart;
    private float fadeOut, fadeIn, fadeFrom;
    private bool smoothVolume;
    private float smoothVolumeBeginValue, smoothVolumeDuration;

    public MusicPlayerStatus status { get; private set; }

    /// <summary>The volume at which every fade ends.</summary>
    public float volume { get; private set; } = 1;

    /// <summary>The track that is heard, or will be after the running fade.</summary>
    public Sound? Track => nextclip ?? source.Clip;

    public bool IsPlaying => source.IsPlaying;

    /// <summary>Fades the running track out and the new one in; without a running one it begins at once.</summary>
    public void playMusic(Sound track, float fadeOut, float fadeIn)
    {
        Name = "Music Emitter - " + track.Name;
        this.fadeIn = fadeIn;
        if (source.IsPlaying)
        {
            nextclip = track;
            BeginFadeOut(fadeOut);
            return;
        }
        Begin(track);
    }

    /// <summary>Plays a track over whatever is heard. The same one twice at nearly the same moment would sound like an echo.</summary>
    public void playNoFade(Sound track)
    {
        if (track == lastOver.Track && Clock.Time - lastOver.Since < Echo)
            return;
        lastOver = (track, Clock.Time);
        Name = "Music Emitter - " + track.Name;
        if (status == MusicPlayerStatus.FadingOut)
            EndTrack();
        status = MusicPlayerStatus.Playing;
        source.Volume = volume;
        source.PlayOneShot(track);
    }

    public void stopMusic(float fadeOut)
    {
        nextclip = null;
        BeginFadeOut(fadeOut);
    }

    public void setMusicVolume(float volume, float duration)
    {
        this.volume = Math.Clamp(volume, 0, 1);
        (smoothVolumeBeginValue, smoothVolumeDuration, smoothVolumeStart) = (source.Volume, duration, Clock.Time);
        smoothVolume = duration > 0;
        if (!smoothVolume && status == MusicPlayerStatus.Playing)
            source.Volume = this.volume;
    }

    public void setLoop(bool loops) => source.Loop = loops;

    public void pauseMusic() => source.Pause();

    public void unpauseMusic()
    {
        if (!source.IsPlaying)
            source.Play();
    }

    /// <summary>Takes over the player's setting. Music does not follow the volume of the effects.</summary>
    public void RefreshVolumn()
    {
        volume = ClientData.instance.systemSetting.Volumn_Background / 100f;
        source.IgnoresListenerVolume = true;
    }

    protected override void OnCreated() => source = Object.GetOrAdd<AudioSource>();

    protected override void OnEnabled() => RefreshVolumn();

    protected override void OnUpdate()
    {
        if (smoothVolume)
            ChangeSmoothly();
        switch (status)
        {
            case MusicPlayerStatus.FadingIn:
                source.Volume = volume * Part(fadeStart, fadeIn);
                if (Clock.Time >= fadeStart + fadeIn)
                    status = MusicPlayerStatus.Playing;
                break;
            case MusicPlayerStatus.FadingOut:
                source.Volume = fadeFrom * (1 - Part(fadeStart, fadeOut));
                if (Clock.Time >= fadeStart + fadeOut)
                    EndTrack();
                break;
        }
    }

    private void ChangeSmoothly()
    {
        if (status != MusicPlayerStatus.Playing)
        {
            smoothVolume = false;
            return;
        }
        source.Volume = smoothVolumeBeginValue + (volume - smoothVolumeBeginValue) * Part(smoothVolumeStart, smoothVolumeDuration);
        smoothVolume = Clock.Time < smoothVolumeStart + smoothVolumeDuration;
    }

    /// <summary>Starts from the current volume, so that a change in the middle of a fade does not make the music jump.</summary>
    private void BeginFadeOut(float seconds)
    {
        (fadeOut, fadeStart, fadeFrom) = (seconds, Clock.Time, source.Volume);
        status = MusicPlayerStatus.FadingOut;
    }

    private void EndTrack()
    {
        source.Stop();
        source.Volume = 0;
        status = MusicPlayerStatus.Playing;
        if (nextclip is not { } next)
            return;
        nextclip = null;
        Begin(next);
    }

    private void Begin(Sound track)
    {
        source.Stop();
        source.Volume = 0;
        source.Clip = track;
        source.Play();
        fadeStart = Clock.Time;
        status = MusicPlayerStatus.FadingIn;
    }

    /// <summary>The finished share of a change, slow at both ends.</summary>
    private static float Part(double start, float length) =>
        length <= 0 ? 1 : Ease.InOutCubic.At(Math.Clamp((float)(Clock.Time - start) / length, 0, 1));
}
