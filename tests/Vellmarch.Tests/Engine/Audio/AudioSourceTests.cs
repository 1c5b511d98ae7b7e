using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Tests.Engine.Audio;

public class AudioSourceTests : EngineTest
{
    /// <summary>Silence as a WAV file: 8000 bytes a second.</summary>
    private static Sound Silence(float seconds)
    {
        int length = (int)(seconds * 8000);
        MemoryStream memory = new();
        using BinaryWriter writer = new(memory);
        writer.Write("RIFF"u8);
        writer.Write(36 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(8000);
        writer.Write(8000);
        writer.Write((short)1);
        writer.Write((short)8);
        writer.Write("data"u8);
        writer.Write(length);
        writer.Write(new byte[length]);
        return Sound.Read(new AssetData("SFX/silence.wav", memory.ToArray()))!;
    }

    [Fact]
    public void Without_a_device_sounds_still_take_their_time()
    {
        AudioSource source = SceneObject.Spawn("player").Add<AudioSource>();
        source.Clip = Silence(1);
        Assert.Equal((1f, "silence"), (source.Clip.Length, source.Clip.Name));
        source.Play();
        Frames(4);
        source.Pause();
        Frames(10);
        Assert.False(source.IsPlaying);
        source.Play();
        Assert.Equal(0.4f, source.Time, 0.001f);
        Frames(7);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        Frames(25);
        Assert.True(source.IsPlaying);
        source.Object.Hide();
        Assert.False(source.IsPlaying);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_no_sound_is_refused()
    {
        Assert.Null(Sound.Read(new AssetData("x.wav", "RIFF nothing else"u8.ToArray())));
        Assert.Null(Sound.Read(new AssetData("x.qoa", "qoaf"u8.ToArray())));
    }
}
