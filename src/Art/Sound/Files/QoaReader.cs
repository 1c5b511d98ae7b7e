using System.Buffers.Binary;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Files;

/// <summary>Unpacks sounds, to check that what was written can be played.</summary>
public static class QoaReader
{
    public static Stereo Unpack(byte[] file)
    {
        int place = 0;
        ulong Read()
        {
            place += 8;
            return BinaryPrimitives.ReadUInt64BigEndian(file.AsSpan(place - 8));
        }

        ulong head = Read();
        if (head >> 32 != QoaFormat.Magic)
            throw new InvalidDataException("not a packed sound");
        int total = (int)(uint)head;
        // The first frame tells how many channels there are, and how many samples a second.
        float[][] channels = [.. Enumerable.Range(0, file[place]).Select(_ => new float[total])];
        bool isSmall = (BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(place)) & 0xffffff) < Audio.Rate;
        QoaPredictor[] predictors = new QoaPredictor[channels.Length];
        for (int start = 0; start < total; start += QoaFormat.FrameLength)
        {
            int length = (int)(Read() >> 16 & 0xffff);
            for (int channel = 0; channel < channels.Length; channel++)
                predictors[channel].State = (Read(), Read());
            for (int slice = 0; slice < length; slice += QoaFormat.SliceLength)
            {
                int size = Math.Min(QoaFormat.SliceLength, length - slice);
                for (int channel = 0; channel < channels.Length; channel++)
                    UnpackSlice(Read(), channels[channel].AsSpan(start + slice, size), ref predictors[channel]);
            }
        }
        if (isSmall)
            channels = [.. channels.Select(channel => channel.SelectMany(sample => new[] { sample, sample }).ToArray())];
        return new Stereo(channels[0], channels[^1]);
    }

    private static void UnpackSlice(ulong slice, Span<float> samples, ref QoaPredictor predictor)
    {
        int[] errors = QoaFormat.Errors[slice >> 60];
        for (int i = 0; i < samples.Length; i++)
        {
            int error = errors[slice >> 57 - 3 * i & 7];
            int sample = Math.Clamp(predictor.Guess() + error, short.MinValue, short.MaxValue);
            samples[i] = sample / 32767f;
            predictor.Learn(sample, error);
        }
    }
}
