using System.Buffers.Binary;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine.Audio;

/// <summary>A sound file: an effect, or a piece of music that is read while it plays.</summary>
public sealed class Sound
{
    /// <summary>Sounds longer than this, in seconds, are read while they play.</summary>
    private const float LongestWhole = 12;

    /// <summary>The file of a long sound, of which only some seconds are in memory at a time; null if all of it is.</summary>
    private readonly string? file;

    private Sound(AssetData data, float length, bool isPacked)
    {
        Length = length;
        file = isPacked && IsLong ? data.File : null;
        Bytes = file is null ? data.Bytes : [];
        Ending = System.IO.Path.GetExtension(data.Path).ToLowerInvariant();
        Path = data.Path[..^Ending.Length];
        Name = System.IO.Path.GetFileName(Path);
    }

    public static string[] Endings { get; } = [".wav", ".qoa"];

    /// <summary>The path that the sound was loaded from, without the ending.</summary>
    public string Path { get; }

    /// <summary>The path's last part.</summary>
    public string Name { get; }

    /// <summary>Length in seconds.</summary>
    public float Length { get; }

    public bool IsLong => Length > LongestWhole;

    internal string Ending { get; }

    /// <summary>The content of the file; empty if that is read while the sound plays.</summary>
    internal byte[] Bytes { get; }

    /// <summary>Its copy in the sound device, set by the device.</summary>
    internal object? Loaded { get; set; }

    /// <summary>Reads a WAV or QOA file; null when it is neither.</summary>
    public static Sound? Read(AssetData file)
    {
        ReadOnlySpan<byte> bytes = file.Bytes;
        QoaReader? packed = QoaReader.Open(file.Bytes);
        float length = packed is not null ? packed.Length / (float)packed.Rate : bytes.StartsWith("RIFF"u8) ? LengthOfWav(bytes) : 0;
        return length > 0 ? new Sound(file, length, isPacked: packed is not null) : null;
    }

    /// <summary>Begins to read a packed sound; null when it is none, or its file is gone.</summary>
    public QoaReader? Open()
    {
        try
        {
            return file is null ? QoaReader.Open(Bytes) : QoaReader.Open(
                new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"'{Name}' cannot be read: {problem.Message}");
            return null;
        }
    }

    private static float LengthOfWav(ReadOnlySpan<byte> bytes)
    {
        uint bytesPerSecond = 0;
        for (int at = 12; at + 8 <= bytes.Length;)
        {
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(bytes[(at + 4)..]);
            if (bytes[at..].StartsWith("fmt "u8) && at + 24 <= bytes.Length)
                bytesPerSecond = BinaryPrimitives.ReadUInt32LittleEndian(bytes[(at + 16)..]);
            if (bytes[at..].StartsWith("data"u8))
                return bytesPerSecond == 0 ? 0 : Math.Min(size, (uint)(bytes.Length - at - 8)) / (float)bytesPerSecond;
            at += 8 + (int)Math.Min(size + (size & 1), int.MaxValue - at - 8);
        }
        return 0;
    }
}
