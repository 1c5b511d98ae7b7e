using System.Runtime.InteropServices;
using Raylib_cs;
using Vellmarch.Engine.Audio;
using Sound = Vellmarch.Engine.Audio.Sound;

namespace Vellmarch.Engine.Platform;

/// <summary>The machine's sound device.</summary>
public sealed unsafe class NativeAudio : IAudioDevice, IDisposable
{
    /// <summary>Enough music for a frame that takes long.</summary>
    private const int BufferedSamples = 16384;

    private readonly SilentDevice silence = new();

    private NativeAudio()
    {
    }

    /// <summary>Opens the device; where there is none the game runs on in silence.</summary>
    public static NativeAudio? Open()
    {
        NativeLog.QuietenAlsa();
        Raylib.SetAudioStreamBufferSizeDefault(BufferedSamples);
        Raylib.InitAudioDevice();
        if (Raylib.IsAudioDeviceReady())
            return new NativeAudio();
        Log.Warning("There is no sound device; the game is silent.");
        return null;
    }

    public IVoice Play(Sound sound, bool loops)
    {
        if (loops || sound.IsLong)
            return StreamVoice.Begin(sound, loops) ?? silence.Play(sound, loops);
        if (sound.Loaded is not LoadedSound loaded)
            sound.Loaded = loaded = new LoadedSound(sound);
        return loaded.IsValid ? new SoundVoice(loaded) : silence.Play(sound, loops);
    }

    public void Dispose() => Raylib.CloseAudioDevice();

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

    private sealed class SoundVoice : IVoice
    {
        private readonly LoadedSound loaded;
        private readonly Raylib_cs.Sound native;
        private bool paused, ended;

        public SoundVoice(LoadedSound loaded)
        {
            this.loaded = loaded;
            native = Raylib.LoadSoundAlias(loaded.Native);
            Raylib.PlaySound(native);
        }

        /// <summary>Effects are always heard from their beginning.</summary>
        public float Position { get; set; }

        public bool IsPlaying => !ended;

        public bool IsPaused
        {
            get => paused;
            set
            {
                paused = value;
                if (value)
                    Raylib.PauseSound(native);
                else
                    Raylib.ResumeSound(native);
            }
        }

        public float Volume
        {
            set
            {
                if (!ended)
                    Raylib.SetSoundVolume(native, value);
            }
        }

        public void Advance()
        {
            if (paused || ended)
                return;
            Position += Clock.RealDelta;
            if (!Raylib.IsSoundPlaying(native))
                Stop();
        }

        public void Stop()
        {
            if (ended)
                return;
            ended = true;
            Raylib.StopSound(native);
            Raylib.UnloadSoundAlias(native);
            GC.KeepAlive(loaded);
        }
    }

    private sealed class StreamVoice : IVoice
    {
        private readonly GCHandle bytes;
        private readonly Music music;
        private bool paused, ended;

        private StreamVoice(GCHandle bytes, Music music) => (this.bytes, this.music) = (bytes, music);

        public static StreamVoice? Begin(Sound sound, bool loops)
        {
            GCHandle bytes = GCHandle.Alloc(sound.Bytes, GCHandleType.Pinned);
            using Utf8Buffer ending = sound.Ending.ToUtf8Buffer();
            Music music = Raylib.LoadMusicStreamFromMemory(ending.AsPointer(), (byte*)bytes.AddrOfPinnedObject(), sound.Bytes.Length);
            if (!Raylib.IsMusicValid(music))
            {
                bytes.Free();
                Log.Error($"The music '{sound.Name}' cannot be played.");
                return null;
            }
            music.Looping = loops;
            Raylib.PlayMusicStream(music);
            return new StreamVoice(bytes, music);
        }

        public float Position
        {
            get => ended ? 0 : Raylib.GetMusicTimePlayed(music);
            set
            {
                if (!ended)
                    Raylib.SeekMusicStream(music, value);
            }
        }

        public bool IsPlaying => !ended;

        public bool IsPaused
        {
            get => paused;
            set
            {
                paused = value;
                if (ended)
                    return;
                if (value)
                    Raylib.PauseMusicStream(music);
                else
                    Raylib.ResumeMusicStream(music);
            }
        }

        public float Volume
        {
            set
            {
                if (!ended)
                    Raylib.SetMusicVolume(music, value);
            }
        }

        public void Advance()
        {
            if (ended || paused)
                return;
            Raylib.UpdateMusicStream(music);
            if (!Raylib.IsMusicStreamPlaying(music))
                Stop();
        }

        public void Stop()
        {
            if (ended)
                return;
            ended = true;
            Raylib.StopMusicStream(music);
            Raylib.UnloadMusicStream(music);
            bytes.Free();
        }
    }
}
