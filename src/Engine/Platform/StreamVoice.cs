using Raylib_cs;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Engine.Platform;

/// <summary>
/// Music, handed to the sound device piece by piece. The device holds two pieces: one is heard, the other waits.
/// </summary>
internal sealed unsafe class StreamVoice : NativeVoice
{
    /// <summary>Samples of a piece: enough for a scene that takes long to build.</summary>
    public const int PieceLength = 32768;

    private readonly SampleReader samples;
    private readonly AudioStream stream;
    private readonly short[] piece;
    private int heard, waiting, silentPieces;
    private float since;
    private bool loops;

    public StreamVoice(SampleReader samples, bool loops)
    {
        (this.samples, this.loops) = (samples, loops);
        stream = Raylib.LoadAudioStream((uint)samples.Rate, 16, (uint)samples.Channels);
        piece = new short[PieceLength * samples.Channels];
        Begin();
    }

    public override float Position
    {
        get => (heard / (float)samples.Rate + since) % (samples.Length / (float)samples.Rate);
        set
        {
            if (!IsPlaying)
                return;
            samples.Position = Math.Clamp((int)(value * samples.Rate), 0, samples.Length - 1);
            Raylib.StopAudioStream(stream);
            Begin();
        }
    }

    public override bool Loops
    {
        set => loops = value;
    }

    protected override void Pause(bool pauses)
    {
        if (pauses)
            Raylib.PauseAudioStream(stream);
        else
            Raylib.ResumeAudioStream(stream);
    }

    protected override void SetVolume(float volume) => Raylib.SetAudioStreamVolume(stream, volume);

    protected override void Continue()
    {
        // Some devices take a moment to begin.
        since = Math.Min(since + Clock.RealDelta, PieceLength / (float)samples.Rate);
        while (Raylib.IsAudioStreamProcessed(stream))
        {
            Fill();
            if (silentPieces < 2)
                continue;
            Stop();
            return;
        }
    }

    protected override void Release()
    {
        Raylib.StopAudioStream(stream);
        Raylib.UnloadAudioStream(stream);
        samples.Dispose();
    }

    private void Begin()
    {
        silentPieces = 0;
        Fill();
        Fill();
        Raylib.PlayAudioStream(stream);
        if (IsPaused)
            Raylib.PauseAudioStream(stream);
    }

    /// <summary>Puts the next piece behind the one that is heard now.</summary>
    private void Fill()
    {
        (heard, waiting, since) = (waiting, samples.Position, 0);
        int filled = samples.Read(piece);
        while (loops && filled < PieceLength)
        {
            samples.Position = 0;
            filled += samples.Read(piece.AsSpan(filled * samples.Channels));
        }
        piece.AsSpan(filled * samples.Channels).Clear();
        if (filled == 0)
            silentPieces++;
        fixed (short* first = piece)
            Raylib.UpdateAudioStream(stream, first, PieceLength);
    }
}
