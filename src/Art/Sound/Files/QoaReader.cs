using System.Buffers.Binary;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Files;

/// <summary>Unpacks music, to check that what was written can be played.</summary>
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
        float[][] channels = [new float[total], new float[total]];
        QoaPredictor[] predictors = new QoaPredictor[2];
        for (int start = 0; start < total; start += QoaFormat.FrameLength)
        {
            int length = (int)(Read() >> 16 & 0xffff);
            for (int channel = 0; channel < 2; channel++)
                predictors[channel].State = (Read(), Read());
            for (int slice = 0; slice < length; slice += QoaFormat.SliceLength)
            {
                int size = Math.Min(QoaFormat.SliceLength, length - slice);
                UnpackSlice(Read(), channels[0].AsSpan(start + slice, size), ref predictors[0]);
                UnpackSlice(Read(), channels[1].AsSpan(start + slice, size), ref predictors[1]);
            }
        }
        return new Stereo(channels[0], channels[1]);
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
