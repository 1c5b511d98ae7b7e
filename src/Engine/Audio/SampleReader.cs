namespace Vellmarch.Engine.Audio;

/// <summary>A sound whose samples are fetched while it plays.</summary>
public abstract class SampleReader : IDisposable
{
    public abstract int Channels { get; }

    /// <summary>Samples a second, counted for one channel as everything here.</summary>
    public abstract int Rate { get; }

    public abstract int Length { get; }

    /// <summary>The next sample to be read.</summary>
    public int Position { get; set; }

    /// <summary>Fills a buffer, with the channels side by side.</summary>
    /// <returns>How many samples there were; fewer than asked for only at the end.</returns>
    public int Read(Span<short> buffer)
    {
        int read = 0, wanted = buffer.Length / Channels;
        while (read < wanted && Position < Length)
        {
            ReadOnlySpan<short> next = Next();
            int fits = Math.Min(next.Length / Channels, wanted - read);
            next[..(fits * Channels)].CopyTo(buffer[(read * Channels)..]);
            Position += fits;
            read += fits;
        }
        return read;
    }

    /// <summary>Closes the file, if the samples come from one.</summary>
    public abstract void Dispose();

    /// <summary>Some samples from the position on; at least one.</summary>
    protected abstract ReadOnlySpan<short> Next();
}

/// <summary>Samples that lie in memory as they are.</summary>
public sealed class PlainSamples(short[] samples, int channels, int rate) : SampleReader
{
    public override int Channels => channels;

    public override int Rate => rate;

    public override int Length => samples.Length / channels;

    public override void Dispose()
    {
    }

    protected override ReadOnlySpan<short> Next() => samples.AsSpan(Position * channels);
}
