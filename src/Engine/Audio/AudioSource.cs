namespace Vellmarch.Engine.Audio;

/// <summary>Plays one sound that can be paused and moved, and any number of others over it.</summary>
public sealed class AudioSource : Component
{
    private readonly List<IVoice> shots = [];
    private IVoice? voice;

    public Sound? Clip { get; set; }

    public bool Loop
    {
        get;
        set
        {
            field = value;
            voice?.Loops = value;
        }
    }

    /// <summary>Whether the clip starts whenever the object is shown.</summary>
    public bool PlaysWhenShown { get; init; }

    public float Volume { get; set; } = 1;

    /// <summary>Whether the listener's volume has no effect on it; for music.</summary>
    public bool IgnoresListenerVolume { get; set; }

    public bool IsPlaying => voice is { IsPlaying: true, IsPaused: false };

    /// <summary>Seconds from the beginning of the clip.</summary>
    public float Time
    {
        get => voice?.Position ?? 0;
        set
        {
            if (voice != null)
                voice.Position = value;
        }
    }

    private float Loudness => Math.Clamp(Volume, 0, 1) * (IgnoresListenerVolume ? 1 : Listener.Volume);

    /// <summary>Plays the clip, from where it was paused or from its beginning.</summary>
    public void Play()
    {
        if (voice is { IsPlaying: true, IsPaused: true })
        {
            voice.IsPaused = false;
            return;
        }
        voice?.Stop();
        voice = Clip is null || !IsRunning ? null : Listener.Device.Play(Clip, Loop);
        if (voice != null)
            voice.Volume = Loudness;
    }

    public void Pause()
    {
        if (voice != null)
            voice.IsPaused = true;
    }

    public void Stop()
    {
        voice?.Stop();
        voice = null;
    }

    /// <summary>Plays a sound in addition to those that are already playing.</summary>
    public void PlayOneShot(Sound? sound)
    {
        if (sound is null || !IsRunning)
            return;
        IVoice shot = Listener.Device.Play(sound, loops: false);
        shot.Volume = Loudness;
        shots.Add(shot);
    }

    protected override void OnEnabled()
    {
        Listener.Add(this);
        if (PlaysWhenShown)
            Play();
    }

    protected override void OnDisabled()
    {
        Listener.Remove(this);
        Stop();
        shots.ForEach(static shot => shot.Stop());
        shots.Clear();
    }

    internal void Advance()
    {
        if (voice != null)
        {
            voice.Volume = Loudness;
            voice.Advance();
        }
        for (int i = shots.Count - 1; i >= 0; i--)
        {
            IVoice shot = shots[i];
            shot.Volume = Loudness;
            shot.Advance();
            if (!shot.IsPlaying)
                shots.RemoveAt(i);
        }
    }
}
