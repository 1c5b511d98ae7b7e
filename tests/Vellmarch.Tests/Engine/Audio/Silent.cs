using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Tests.Engine.Audio;

internal static class Silent
{
    private const int Rate = 8000;

    /// <summary>Makes a sound from a WAV file of silence.</summary>
    public static Sound Sound(string name, float seconds)
    {
        int length = (int)(seconds * Rate);
        MemoryStream memory = new();
        using BinaryWriter writer = new(memory);
        writer.Write("RIFF"u8);
        writer.Write(36 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(Rate);
        writer.Write(Rate);
        writer.Write((short)1);
        writer.Write((short)8);
        writer.Write("data"u8);
        writer.Write(length);
        writer.Write(new byte[length]);
        return Vellmarch.Engine.Audio.Sound.Read(new AssetData($"SFX/{name}.wav", memory.ToArray()))!;
    }
}
