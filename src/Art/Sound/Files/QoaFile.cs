using Vellmarch.Art.Sound.Signal;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Art.Sound.Files;

/// <summary>Unpacks finished sounds, to check them as they will be heard.</summary>
public static class QoaFile
{
    public static Stereo Unpack(byte[] file)
    {
        QoaReader reader = QoaReader.Open(file) ?? throw new InvalidDataException("not a packed sound");
        short[] samples = new short[reader.Length * reader.Channels];
        reader.Read(samples);

        // Small files have every second sample only.
        int times = Audio.Rate / reader.Rate;
        float[] Ear(int channel) =>
            [.. Enumerable.Range(0, reader.Length * times).Select(i => samples[i / times * reader.Channels + channel] / 32767f)];
        float[] left = Ear(0);
        return new Stereo(left, reader.Channels == 1 ? left : Ear(1));
    }
}
