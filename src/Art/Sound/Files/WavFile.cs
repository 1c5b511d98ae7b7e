using System.Text;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Files;

/// <summary>Plain 16-bit sound files, for effects: nothing needs to be unpacked when they must be heard at once.</summary>
public static class WavFile
{
    private const int HeaderSize = 44;

    public static byte[] Pack(Stereo sound)
    {
        int bytes = sound.Length * 4;
        using MemoryStream memory = new(HeaderSize + bytes);
        using BinaryWriter file = new(memory);
        file.Write(Encoding.ASCII.GetBytes("RIFF"));
        file.Write(HeaderSize - 8 + bytes);
        file.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Audio.Rate);
        file.Write(Audio.Rate * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write(Encoding.ASCII.GetBytes("data"));
        file.Write(bytes);
        for (int i = 0; i < sound.Length; i++)
        {
            file.Write(ToShort(sound.Left[i]));
            file.Write(ToShort(sound.Right[i]));
        }
        return memory.ToArray();
    }

    internal static short ToShort(float value) => (short)Math.Clamp(MathF.Round(value * 32767), short.MinValue, short.MaxValue);
}
