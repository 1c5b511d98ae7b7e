/*
 * Checks which voice a unit speaks with and how loud it is. As the audio device, the test object
 * notes each sound's name and passes it on to the former device, which Dispose restores together
 * with the shared AssetStore.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Server;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui.Audio;

public sealed class VoiceTests : DataTest, IAudioDevice
{
    private readonly IAudioDevice before = Listener.Device;
    private readonly List<string> heard = [];

    public VoiceTests()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        Listener.Device = this;
        // Unit 2001 speaks with voice 2003, so its sounds are named by the voice and not by the
        // unit: "2003_beforeAttack_2" is voice, event and number. For 3006 the voice is -1, which
        // means silence.
        LoadUnits("""[{"id":1000,"CV":2002},{"id":2001,"CV":2003},{"id":3006,"CV":-1}]""");
        ClientData.instance.systemSetting.Volumn_CV = 80;
    }

    IVoice IAudioDevice.Play(Sound sound, bool loops)
    {
        heard.Add(sound.Name);
        return before.Play(sound, loops);
    }

    public override void Dispose()
    {
        Listener.Device = before;
        base.Dispose();
        AssetStore.Clear();
    }

    [Fact]
    public void Units_speak_with_their_own_voice_and_some_not_at_all()
    {
        Assert.True(CVManager.PlayVoice(2001, SpeakEvent.beforeAttack, 2));
        foreach (int silent in new[] { 1000, 3006, -1 })
            Assert.False(CVManager.PlayVoice(silent, SpeakEvent.stage, 0));
        Assert.Equal(["2003_beforeAttack_2"], heard);
    }

    [Fact]
    public void Voices_are_as_loud_as_the_player_wants_even_after_a_silence()
    {
        AudioSource source = CVManager.getMusicPlayer().Object.Get<AudioSource>()!;
        Assert.Equal(0.8f, source.Volume);
        CVManager.PlayVoiceOvershadow(2001, SpeakEvent.stage, 0);
        // Stopping must not leave the source at volume 0: the next voice still reaches the device,
        // and the volume is 0.8 as before.
        CVManager.getMusicPlayer().stopMusic(0);
        CVManager.PlayVoice(2001, SpeakEvent.stage, 0);
        Frames(3);
        Assert.Equal((0.8f, false), (source.Volume, source.IsPlaying));
        CVManager.SetVolume(0.3f);
        Assert.Equal((0.3f, 2), (source.Volume, heard.Count));
    }
}
