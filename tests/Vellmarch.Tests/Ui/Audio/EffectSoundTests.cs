/*
 * Checks which sound effects reach the audio device, and how loud they are. The test object is
 * itself the device: the constructor puts it into Listener, Play notes each sound and hands it on
 * to the former device, and Dispose puts that one back. Listener and AssetStore are shared state,
 * so what the constructor changes has to be undone after each test.
 */
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Vellmarch.Tests.Client;
using Vellmarch.Tests.Engine.Audio;

namespace Vellmarch.Tests.Ui.Audio;

public sealed class EffectSoundTests : ClientTest, IAudioDevice
{
    /// <summary>
    /// Read before the constructor's body replaces the device, so it holds the one to forward to
    /// and to restore.
    /// </summary>
    private readonly IAudioDevice before = Listener.Device;
    private readonly List<string> heard = [], takes = [];

    public EffectSoundTests()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        Listener.Device = this;
    }

    /// <summary>
    /// A name such as "tip_2" is kept whole in takes but as "tip" in heard, so tests can ask either
    /// for the variant or just for the sound.
    /// </summary>
    IVoice IAudioDevice.Play(Sound sound, bool loops)
    {
        takes.Add(sound.Name);
        heard.Add(sound.Name.Split('_')[0]);
        return before.Play(sound, loops);
    }

    public override void Dispose()
    {
        Listener.Device = before;
        base.Dispose();
        AssetStore.Clear();
    }

    [Fact]
    public void The_setting_is_the_volume_of_effects_and_of_the_world()
    {
        ClientData.instance.systemSetting.Volumn_System = 75;
        SystemSFX player = SystemSFX.GetInstance();
        Assert.Equal((0.75f, 0.75f), (player.getSFXVolume, Listener.Volume));
        // Values outside 0 to 1 are clamped, and the volume of the world stays at 0.75 throughout.
        player.setSFXVolume(1.7f, 0);
        Assert.Equal(1, player.getSFXVolume);
        player.setSFXVolume(-1, 2);
        Assert.Equal((0, 0.75f), (player.getSFXVolume, Listener.Volume));
    }

    [Fact]
    public void Sounds_are_found_by_any_spelling_and_missing_ones_are_silent()
    {
        // Folder and case do not matter for the first two; the last two reach no device and throw
        // nothing.
        foreach (string name in new[] { "SFX/System/Tip", "sfx/tip", "cancel", "SFX/nothing", "" })
            SystemSFX.Play(name);
        Assert.Equal(["tip", "tip", "cancel"], heard);
    }

    [Fact]
    public void Widgets_are_heard_when_they_are_shown_hidden_and_clicked()
    {
        Widget widget = new() { Touchable = true };
        widget.Object.Add(new PlaySFX { onEnable = true, type = SFXType.OK });
        widget.Object.Add(new PlaySFX { onDisable = true, type = SFXType.Custom, customSFX = "SFX/cash" });
        widget.Object.Add(new PlaySFX { onClick = true, type = SFXType.Select });
        // Custom without a customSFX: it is enabled like the first one but must add nothing to the
        // list.
        widget.Object.Add(new PlaySFX { onEnable = true, type = SFXType.Custom });
        widget.Object.Spawn();
        Frames();
        Pointer.Click(widget);
        Frames(2);
        widget.Object.Hide();
        Assert.Equal(["ok", "select", "cash"], heard);
    }

    [Fact]
    public void Many_that_appear_together_are_heard_once()
    {
        Sound spark = Silent.Sound("spark", 1);
        Appear();
        Appear();
        // The first two appear within one frame and count once; after these frames the same sound
        // may be heard again.
        Frames(3);
        Appear();
        Assert.Equal(["spark", "spark"], heard);

        void Appear() => new SFXVolumeTrigger { sfx = spark }.Object.Spawn();
    }

    [Fact]
    public void Steps_of_a_unit_do_not_sound_like_a_machine()
    {
        UnitSounds[] units = [.. Enumerable.Range(0, 10).Select(static _ => SceneObject.Spawn("unit").Add<UnitSounds>())];
        foreach (UnitSounds unit in units)
        {
            unit.LoadSounds(new Sfx { step = "Step/Grass" });
            takes.Clear();
            Frames();
            // Sixty steps must bring up all four takes, which only the whole names can tell apart.
            for (int i = 0; i < 60; i++)
                unit.StepCallback();
            Assert.Equal(4, takes.Distinct().Count());
        }
        // All of them together are heard once.
        takes.Clear();
        Frames();
        foreach (UnitSounds unit in units)
            unit.StepCallback();
        Assert.Single(takes);
        Assert.Equal(0.75f, units[0].Object.Get<AudioSource>()!.Volume);
    }

    [Fact]
    public void A_clip_calls_for_its_sound()
    {
        Animator animator = new() { StartClip = "Wave" };
        // Ten frames pass both marks, yet only "PlaySound" sets off the trigger.
        animator.Add("Wave", new Clip("Wave", 1, []) { Events = [new ClipMark(0.2f, "Step"), new ClipMark(0.5f, "PlaySound")] });
        animator.Object.Add(new AnimationSoundTrigger { Sound = Silent.Sound("hello", 1) });
        animator.Object.Spawn();
        Frames(10);
        Assert.Equal(["hello"], heard);
    }

    [Fact]
    public void An_area_has_its_air_whenever_it_is_shown()
    {
        SceneObject stage = new PlaceSound { Theme = "fen" }.Object.Spawn();
        new PlaceSound { Theme = "Nowhere" }.Object.Spawn();
        Frames(300);
        Assert.Equal((true, 1f), (stage.Get<AudioSource>()!.IsPlaying, stage.Get<AudioSource>()!.Volume));
        // Hiding and showing starts the sound anew, hence the second "Fen". The unknown theme adds
        // neither a sound nor a complaint.
        stage.Hide();
        stage.Show();
        Assert.Equal(["Fen", "Fen"], heard);
        Assert.Empty(Complaints);
    }
}
