namespace Vellmarch.Engine.Audio;

/// <summary>One playing of a sound.</summary>
public interface IVoice
{
    /// <summary>Seconds from the beginning of the sound.</summary>
    float Position { get; set; }

    bool IsPlaying { get; }

    bool IsPaused { get; set; }

    float Volume { set; }

    /// <summary>Whether the sound begins again at its end.</summary>
    bool Loops { set; }

    /// <summary>Called once a frame while it plays.</summary>
    void Advance();

    void Stop();
}

/// <summary>A device that plays sounds.</summary>
public interface IAudioDevice
{
    IVoice Play(Sound sound, bool loops);
}

/// <summary>Plays nothing, but takes as long as the sounds would.</summary>
public sealed class SilentDevice : IAudioDevice
{
    public IVoice Play(Sound sound, bool loops) => new SilentVoice(sound.Length, loops);

    private sealed class SilentVoice(float length, bool loops) : IVoice
    {
        private bool stopped;

        public bool Loops
        {
            set => loops = value;
        }

        public float Position { get; set; }

        public bool IsPlaying => !stopped && (loops || Position < length);

        public bool IsPaused { get; set; }

        public float Volume { private get; set; }

        public void Advance()
        {
            if (IsPaused)
                return;
            Position += Clock.RealDelta;
            if (loops && length > 0)
                Position %= length;
        }

        public void Stop() => stopped = true;
    }
}
