using Raylib_cs;
using Vellmarch.Engine.Audio;
using Sound = Vellmarch.Engine.Audio.Sound;

namespace Vellmarch.Engine.Platform;

/// <summary>The machine's sound device.</summary>
public sealed unsafe class NativeAudio : IAudioDevice, IDisposable
{
    /// <summary>The longest time to wait for the device on Linux. It never closes if the system's sound server has stopped.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private readonly SilentDevice silence = new();

    private NativeAudio()
    {
    }

    /// <summary>Opens the device; where there is none the game runs on in silence.</summary>
    public static NativeAudio? Open()
    {
        NativeLog.QuietenAlsa();
        Raylib.SetAudioStreamBufferSizeDefault(StreamVoice.PieceLength);
        Raylib.InitAudioDevice();
        if (Raylib.IsAudioDeviceReady())
            return new NativeAudio();
        Log.Warning("There is no sound device; the game is silent.");
        return null;
    }

    public IVoice Play(Sound sound, bool loops)
    {
        if (loops || sound.IsLong)
        {
            SampleReader? samples = sound.Open() ?? ReadWhole(sound);
            return samples != null ? new StreamVoice(samples, loops) : silence.Play(sound, loops);
        }
        if (sound.Loaded is not LoadedSound loaded)
            sound.Loaded = loaded = new LoadedSound(sound);
        return loaded.IsValid ? new SoundVoice(loaded) : silence.Play(sound, loops);
    }

    public void Dispose()
    {
        if (OperatingSystem.IsLinux())
            Task.Run(Raylib.CloseAudioDevice).Wait(Patience);
        else
            Raylib.CloseAudioDevice();
    }

    private static SampleReader? ReadWhole(Sound sound)
    {
        Wave wave = Raylib.LoadWaveFromMemory(sound.Ending, sound.Bytes);
        if (!Raylib.IsWaveValid(wave))
        {
            Log.Error($"The music '{sound.Name}' cannot be played.");
            return null;
        }
        int channels = (int)wave.Channels, rate = (int)wave.SampleRate;
        Raylib.WaveFormat(ref wave, rate, 16, channels);
        short[] samples = new ReadOnlySpan<short>(wave.Data, (int)wave.SampleCount * channels).ToArray();
        Raylib.UnloadWave(wave);
        return new PlainSamples(samples, channels, rate);
    }

    /// <summary>An effect, whole in the device's memory.</summary>
    private sealed class LoadedSound
    {
        public LoadedSound(Sound sound)
        {
            Wave wave = Raylib.LoadWaveFromMemory(sound.Ending, sound.Bytes);
            Native = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
            IsValid = Raylib.IsSoundValid(Native);
            if (!IsValid)
                Log.Error($"The sound '{sound.Name}' cannot be played.");
        }

        ~LoadedSound()
        {
            Raylib_cs.Sound native = Native;
            if (IsValid)
                Loop.Post(() => Raylib.UnloadSound(native));
        }

        public Raylib_cs.Sound Native { get; }

        public bool IsValid { get; }
    }

    private sealed class SoundVoice : NativeVoice
    {
        private readonly LoadedSound loaded;
        private readonly Raylib_cs.Sound native;

        public SoundVoice(LoadedSound loaded)
        {
            this.loaded = loaded;
            native = Raylib.LoadSoundAlias(loaded.Native);
            Raylib.PlaySound(native);
        }

        /// <summary>Effects are always heard from their beginning.</summary>
        public override float Position { get; set; }

        /// <summary>Only what is read piece by piece can begin again.</summary>
        public override bool Loops
        {
            set { }
        }

        protected override void Pause(bool pauses)
        {
            if (pauses)
                Raylib.PauseSound(native);
            else
                Raylib.ResumeSound(native);
        }

        protected override void SetVolume(float volume) => Raylib.SetSoundVolume(native, volume);

        protected override void Continue()
        {
            Position += Clock.RealDelta;
            if (!Raylib.IsSoundPlaying(native))
                Stop();
        }

        protected override void Release()
        {
            Raylib.StopSound(native);
            Raylib.UnloadSoundAlias(native);
            GC.KeepAlive(loaded);
        }
    }
}
