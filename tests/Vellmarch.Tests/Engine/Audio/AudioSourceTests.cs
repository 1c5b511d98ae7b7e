/*
 * Covers playback without a sound device and the reading of packed music, from memory and from
 * disk. Playback is measured in frames of a tenth of a second, so the expected times can be
 * counted by hand. For the reader, positions count moments of both channels together, while the
 * buffers hold left and right in turn and so have two numbers for each position.
 */
using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Tests.Engine.Audio;

public class AudioSourceTests : EngineTest
{
    [Fact]
    public void Without_a_device_sounds_still_take_their_time()
    {
        AudioSource source = SceneObject.Spawn("player").Add<AudioSource>();
        source.Clip = Silent.Sound("silence", 1);
        Assert.Equal((1f, "silence"), (source.Clip.Length, source.Clip.Name));
        source.Play();
        // Four frames bring the sound to 0.4 seconds. The ten during the pause add nothing, and
        // the seven after it pass the end at 1 second.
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
        // 2.5 seconds, more than twice the length, so only the loop can keep it playing.
        Frames(25);
        Assert.True(source.IsPlaying);
        source.Object.Hide();
        Assert.False(source.IsPlaying);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_no_sound_is_refused()
    {
        // Both begin like a sound file but hold none, and give null instead of an exception.
        Assert.Null(Sound.Read(new AssetData("x.wav", "RIFF nothing else"u8.ToArray())));
        Assert.Null(Sound.Read(new AssetData("x.qoa", "qoaf"u8.ToArray())));
    }

    [Fact]
    public void Packed_music_is_read_from_any_place()
    {
        float[] wave = [.. Enumerable.Range(0, 12000).Select(static i => MathF.Sin(i * 0.05f) * 0.5f)];
        // The right channel is the left one negated, so mixed-up channels would show in the
        // comparison below.
        byte[] file = QoaWriter.Pack(new Stereo(wave, [.. wave.Select(static sample => -sample)]), loops: true);
        QoaReader reader = QoaReader.Open(file)!;
        short[] whole = new short[24000], part = new short[8000];
        Assert.Equal(12000, reader.Read(whole));
        // The left sample of position 7000 is at 7000 * 2 = 14000. Packing loses a little, hence
        // the tolerance.
        Assert.Equal(wave[7000], whole[14000] / 32767f, 0.01f);

        // Position 5000 begins at 10000 in the whole buffer, and 4000 positions fill 8000 numbers.
        reader.Position = 5000;
        Assert.Equal(4000, reader.Read(part));
        Assert.Equal(whole[10000..18000], part);
        // Only 1000 of the 12000 are left: the reader stops at the end, although the music is
        // marked as looping.
        reader.Position = 11000;
        Assert.Equal(1000, reader.Read(part));
        // A file that lacks its last 100 bytes is refused on opening.
        Assert.Null(QoaReader.Open(file[..^100]));
    }

    [Fact]
    public void Long_music_is_read_from_its_file_while_it_plays()
    {
        string file = Path.GetTempFileName();
        try
        {
            float[] wave = [.. Enumerable.Range(0, 13 * 44100).Select(static i => MathF.Sin(i * 0.05f) * 0.5f)];
            byte[] bytes = QoaWriter.Pack(new Stereo(wave, wave), loops: true);
            File.WriteAllBytes(file, bytes);
            // The sound is given its file as well as its bytes, and a reader over the complete
            // bytes tells what should be heard.
            Sound music = Sound.Read(new AssetData("music.qoa", bytes) { File = file })!;
            using QoaReader reader = music.Open()!, whole = QoaReader.Open(bytes)!;
            short[] heard = new short[20000], expected = new short[20000];
            (reader.Position, whole.Position) = (300_000, 300_000);
            Assert.Equal(whole.Read(expected), reader.Read(heard));
            Assert.Equal(expected, heard);

            // What is gone meanwhile is silent, and stops nothing.
            File.WriteAllBytes(file, bytes[..1000]);
            reader.Position = 100_000;
            Assert.Equal(heard.Length, reader.Read(heard));
            Assert.All(heard, static sample => Assert.Equal(0, sample));
            // The file is now too short to be opened anew, while the reader opened before goes on.
            Assert.Null(music.Open());
        }
        finally
        {
            // Both readers are disposed when the try block ends, so the file is no longer held
            // open here.
            File.Delete(file);
        }
    }
}
