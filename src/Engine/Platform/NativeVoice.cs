using Vellmarch.Engine.Audio;

namespace Vellmarch.Engine.Platform;

/// <summary>What all sounds of the device have in common. The device forgets a sound that has ended, so it is not asked any more.</summary>
internal abstract class NativeVoice : IVoice
{
    private bool paused, ended;

    public abstract float Position { get; set; }

    public bool IsPlaying => !ended;

    public bool IsPaused
    {
        get => paused;
        set
        {
            paused = value;
            if (!ended)
                Pause(value);
        }
    }

    public float Volume
    {
        set
        {
            if (!ended)
                SetVolume(value);
        }
    }

    public abstract bool Loops { set; }

    public void Advance()
    {
        if (!paused && !ended)
            Continue();
    }

    public void Stop()
    {
        if (ended)
            return;
        ended = true;
        Release();
    }

    /// <param name="pauses">False to play on.</param>
    protected abstract void Pause(bool pauses);

    protected abstract void SetVolume(float volume);

    /// <summary>Called once a frame while the sound is heard.</summary>
    protected abstract void Continue();

    /// <summary>Silences the sound and gives back what it uses of the device.</summary>
    protected abstract void Release();
}
