using System.Numerics;

namespace Vellmarch.Art.Sound.Signal;

/// <summary>
/// The fast Fourier transform for one size, a power of two. Real and imaginary halves are kept apart, so that several
/// numbers are worked on at once.
/// </summary>
public sealed class Fourier
{
    private readonly float[] cosines, sines;
    private readonly int[] order;

    public Fourier(int size)
    {
        Size = size;
        (cosines, sines, order) = (new float[size], new float[size], new int[size]);
        int bits = BitOperations.Log2((uint)size);
        for (int i = 0; i < size; i++)
            order[i] = order[i >> 1] >> 1 | (i & 1) << bits - 1;

        // The turns for pairs that lie "half" apart begin at that index.
        for (int half = 1; half < size; half *= 2)
        {
            for (int i = 0; i < half; i++)
            {
                (double sine, double cosine) = Math.SinCos(-Math.PI * i / half);
                (sines[half + i], cosines[half + i]) = ((float)sine, (float)cosine);
            }
        }
    }

    public int Size { get; }

    public void Forward(float[] real, float[] imaginary)
    {
        for (int i = 0; i < Size; i++)
        {
            int other = order[i];
            if (i >= other)
                continue;
            (real[i], real[other]) = (real[other], real[i]);
            (imaginary[i], imaginary[other]) = (imaginary[other], imaginary[i]);
        }
        for (int half = 1; half < Size; half *= 2)
            for (int start = 0; start < Size; start += 2 * half)
                Combine(real.AsSpan(start, 2 * half), imaginary.AsSpan(start, 2 * half), half);
    }

    /// <summary>Swapping the halves turns the transform round.</summary>
    public void Backward(float[] real, float[] imaginary)
    {
        Forward(imaginary, real);
        for (int i = 0; i < Size; i++)
        {
            real[i] /= Size;
            imaginary[i] /= Size;
        }
    }

    private void Combine(Span<float> real, Span<float> imaginary, int half)
    {
        Span<float> upperReal = real[..half], upperImaginary = imaginary[..half];
        Span<float> lowerReal = real[half..], lowerImaginary = imaginary[half..];
        ReadOnlySpan<float> cosine = cosines.AsSpan(half, half), sine = sines.AsSpan(half, half);
        int i = 0;
        for (int lanes = Vector<float>.Count; i + lanes <= half; i += lanes)
        {
            Vector<float> c = new(cosine[i..]), s = new(sine[i..]), x = new(lowerReal[i..]), y = new(lowerImaginary[i..]);
            Vector<float> turnedX = x * c - y * s, turnedY = x * s + y * c;
            Vector<float> evenX = new(upperReal[i..]), evenY = new(upperImaginary[i..]);
            (evenX + turnedX).CopyTo(upperReal[i..]);
            (evenY + turnedY).CopyTo(upperImaginary[i..]);
            (evenX - turnedX).CopyTo(lowerReal[i..]);
            (evenY - turnedY).CopyTo(lowerImaginary[i..]);
        }
        for (; i < half; i++)
        {
            float x = lowerReal[i] * cosine[i] - lowerImaginary[i] * sine[i];
            float y = lowerReal[i] * sine[i] + lowerImaginary[i] * cosine[i];
            (lowerReal[i], lowerImaginary[i]) = (upperReal[i] - x, upperImaginary[i] - y);
            (upperReal[i], upperImaginary[i]) = (upperReal[i] + x, upperImaginary[i] + y);
        }
    }
}
