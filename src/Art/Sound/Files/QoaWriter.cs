using System.Buffers.Binary;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Art.Sound.Files;

/// <summary>Packs sounds to a fifth of their size, in a form that is unpacked with almost no work.</summary>
public static class QoaWriter
{
    /// <param name="isSmall">Half the size for what is far away or soft: it loses its highest tones.</param>
    public static byte[] Pack(Stereo sound, bool loops, bool isSmall = false)
    {
        if (isSmall)
            sound = sound.Halve(loops);
        int rate = isSmall ? Audio.Rate / 2 : Audio.Rate;
        float[][] ears = sound.IsMono ? [sound.Left] : [sound.Left, sound.Right];
        short[][] channels = [.. ears.Select(ear => ear.Select(ToShort).ToArray())];
        QoaPredictor[] predictors = [.. ears.Select(_ => QoaPredictor.Fresh)];
        int[] coarseness = new int[ears.Length];

        // A loop is entered from its own end. Packing the last frame first tells the predictors what they would have heard.
        if (loops && sound.Length > QoaFormat.FrameLength)
            PackFrame(channels, sound.Length - QoaFormat.FrameLength, predictors, coarseness);

        using MemoryStream file = new();
        byte[] word = new byte[8];
        void Write(ulong value)
        {
            BinaryPrimitives.WriteUInt64BigEndian(word, value);
            file.Write(word);
        }

        Write((ulong)QoaFormat.Magic << 32 | (uint)sound.Length);
        for (int start = 0; start < sound.Length; start += QoaFormat.FrameLength)
        {
            (ulong, ulong)[] states = [.. predictors.Select(predictor => predictor.State)];
            List<ulong> slices = PackFrame(channels, start, predictors, coarseness);
            int length = Math.Min(QoaFormat.FrameLength, sound.Length - start), size = QoaFormat.FrameSize(ears.Length, length);
            Write((ulong)ears.Length << 56 | (ulong)rate << 32 | (ulong)length << 16 | (ushort)size);
            foreach ((ulong history, ulong weights) in states)
            {
                Write(history);
                Write(weights);
            }
            slices.ForEach(Write);
        }
        return file.ToArray();
    }

    private static List<ulong> PackFrame(short[][] channels, int start, QoaPredictor[] predictors, int[] coarseness)
    {
        List<ulong> slices = [];
        int end = Math.Min(channels[0].Length, start + QoaFormat.FrameLength);
        for (int slice = start; slice < end; slice += QoaFormat.SliceLength)
        {
            for (int channel = 0; channel < channels.Length; channel++)
            {
                int length = Math.Min(QoaFormat.SliceLength, end - slice);
                slices.Add(PackSlice(channels[channel].AsSpan(slice, length), ref predictors[channel], ref coarseness[channel]));
            }
        }
        return slices;
    }

    /// <summary>Tries every coarseness and keeps the one that comes closest to the sound.</summary>
    private static ulong PackSlice(ReadOnlySpan<short> samples, ref QoaPredictor predictor, ref int coarseness)
    {
        ulong best = 0;
        long lowest = long.MaxValue;
        QoaPredictor winner = predictor;
        int favourite = coarseness;
        for (int attempt = 0; attempt < 16; attempt++)
        {
            // Neighbouring slices are alike: beginning with the last choice lets the others give up early.
            int candidate = favourite + attempt & 15;
            QoaPredictor trial = predictor;
            ulong slice = (ulong)candidate;
            long cost = 0;
            int[] errors = QoaFormat.Errors[candidate];
            for (int i = 0; i < samples.Length && cost < lowest; i++)
            {
                int guess = trial.Guess(), code = Nearest(errors, samples[i] - guess), error = errors[code];
                int sample = Math.Clamp(guess + error, short.MinValue, short.MaxValue);
                long miss = samples[i] - sample, strain = trial.Strain;
                cost += miss * miss + strain * strain;
                trial.Learn(sample, error);
                slice = slice << 3 | (uint)code;
            }
            if (cost >= lowest)
                continue;
            (lowest, winner, coarseness) = (cost, trial, candidate);
            best = slice << 3 * (QoaFormat.SliceLength - samples.Length);
        }
        predictor = winner;
        return best;
    }

    private static short ToShort(float value) => (short)Math.Clamp(MathF.Round(value * 32767), short.MinValue, short.MaxValue);

    private static int Nearest(int[] errors, int wanted)
    {
        int size = Math.Abs(wanted), code = 6;
        if (size * 2 < errors[0] + errors[2])
            code = 0;
        else if (size * 2 < errors[2] + errors[4])
            code = 2;
        else if (size * 2 < errors[4] + errors[6])
            code = 4;
        return wanted < 0 ? code + 1 : code;
    }
}
