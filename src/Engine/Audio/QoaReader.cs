using System.Buffers.Binary;

namespace Vellmarch.Engine.Audio;

/// <summary>Unpacks a QOA file frame by frame.</summary>
public sealed class QoaReader : SampleReader
{
    private const int MostChannels = 8;

    private readonly Stream file;
    private readonly byte[] packed;
    private readonly short[] frame;
    private int unpacked = -1;

    private QoaReader(Stream file, int channels, int rate, int length)
    {
        (this.file, Channels, Rate, Length) = (file, channels, rate, length);
        packed = new byte[QoaFormat.FrameSize(channels, QoaFormat.FrameLength)];
        frame = new short[QoaFormat.FrameLength * channels];
    }

    public override int Channels { get; }

    public override int Rate { get; }

    public override int Length { get; }

    /// <summary>Opens a file; null when it is no QOA file or incomplete.</summary>
    public static QoaReader? Open(byte[] file) => Open(new MemoryStream(file));

    /// <summary>Opens a file of which a frame at a time is read; null when it is no QOA file or incomplete.</summary>
    /// <exception cref="IOException">It cannot be read.</exception>
    public static QoaReader? Open(Stream file)
    {
        Span<byte> head = stackalloc byte[2 * QoaFormat.HeadSize];
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length || Word(head, 0) >> 32 != QoaFormat.Magic)
            return null;
        ulong frame = Word(head, QoaFormat.HeadSize);
        int length = (int)Word(head, 0), channels = (int)(frame >> 56), rate = (int)(frame >> 32 & 0xffffff);
        if (length <= 0 || channels is 0 or > MostChannels || rate == 0)
            return null;
        (int whole, int rest) = Math.DivRem(length, QoaFormat.FrameLength);
        long size = QoaFormat.HeadSize + (long)whole * QoaFormat.FrameSize(channels, QoaFormat.FrameLength)
            + (rest == 0 ? 0 : QoaFormat.FrameSize(channels, rest));
        return file.Length < size ? null : new QoaReader(file, channels, rate, length);
    }

    public override void Dispose() => file.Dispose();

    protected override ReadOnlySpan<short> Next()
    {
        (int number, int inside) = Math.DivRem(Position, QoaFormat.FrameLength);
        int length = Math.Min(QoaFormat.FrameLength, Length - number * QoaFormat.FrameLength);
        if (unpacked != number)
            Unpack(number, length);
        unpacked = number;
        return frame.AsSpan(inside * Channels, (length - inside) * Channels);
    }

    private void Unpack(int number, int length)
    {
        if (!Fetch(number, QoaFormat.FrameSize(Channels, length)))
        {
            Array.Clear(frame);
            return;
        }
        // The head of a frame only repeats what is known.
        int place = QoaFormat.HeadSize;
        Span<QoaPredictor> predictors = stackalloc QoaPredictor[Channels];
        for (int channel = 0; channel < Channels; channel++, place += 16)
            predictors[channel].State = (Word(packed, place), Word(packed, place + 8));
        for (int start = 0; start < length; start += QoaFormat.SliceLength)
        {
            for (int channel = 0; channel < Channels; channel++, place += 8)
                UnpackSlice(Word(packed, place), start, Math.Min(start + QoaFormat.SliceLength, length), channel, ref predictors[channel]);
        }
    }

    /// <summary>Reads a packed frame. All but the last are of the same size.</summary>
    /// <returns>False if the file cannot be read any more.</returns>
    private bool Fetch(int number, int size)
    {
        try
        {
            file.Position = QoaFormat.HeadSize + (long)number * packed.Length;
            file.ReadExactly(packed, 0, size);
            return true;
        }
        catch (IOException)
        {
            // Silence takes its place.
            return false;
        }
    }

    private void UnpackSlice(ulong slice, int start, int end, int channel, ref QoaPredictor predictor)
    {
        int[] errors = QoaFormat.Errors[slice >> 60];
        for (int i = start, shift = 57; i < end; i++, shift -= 3)
        {
            int error = errors[slice >> shift & 7];
            int sample = Math.Clamp(predictor.Guess() + error, short.MinValue, short.MaxValue);
            frame[i * Channels + channel] = (short)sample;
            predictor.Learn(sample, error);
        }
    }

    private static ulong Word(ReadOnlySpan<byte> bytes, int place) => BinaryPrimitives.ReadUInt64BigEndian(bytes[place..]);
}
