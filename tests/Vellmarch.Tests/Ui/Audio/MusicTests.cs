/*
 * Checks how the music player fades, changes tracks and follows the volume setting. The
 * constructor sets the volume to 40 per cent and fetches the player and its audio source; the
 * tests then ask for tracks, let frames pass and compare the source with the expected point of the
 * fade. A frame counts as 0.1 seconds, so five frames are half of a fade of 1.
 */
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Server;
using Vellmarch.Tests.Client;
using Vellmarch.Tests.Engine.Audio;

namespace Vellmarch.Tests.Ui.Audio;

public class MusicTests : ClientTest
{
    private readonly Sound calm = Silent.Sound("calm", 60), brave = Silent.Sound("brave", 60);
    private readonly MusicPlayer player;
    private readonly AudioSource source;

    public MusicTests()
    {
        ClientData.instance.systemSetting.Volumn_Background = 40;
        player = MusicManager.getMusicPlayer();
        source = player.Object.Get<AudioSource>()!;
    }

    [Fact]
    public void One_track_fades_into_the_next_at_the_players_volume()
    {
        player.playMusic(calm, 1, 1);
        Frames(5);
        Assert.Equal(0.2f, source.Volume, 0.001f);
        Frames(7);
        Assert.Equal((0.4f, MusicPlayerStatus.Playing), (source.Volume, player.status));

        // Track names the new music at once, while the source still plays the old clip at half
        // volume; the clip is changed only after the fade out.
        player.playMusic(brave, 1, 1);
        Frames(5);
        Assert.Equal((0.2f, calm, brave), (MathF.Round(source.Volume, 3), source.Clip, player.Track));
        Frames(20);
        Assert.Equal((0.4f, brave, "Music Emitter - brave"), (source.Volume, source.Clip, player.Name));
    }

    [Fact]
    public void A_change_in_the_middle_of_a_fade_does_not_make_the_music_jump()
    {
        player.playMusic(calm, 1, 1);
        Frames(5);
        float before = source.Volume;
        player.playMusic(brave, 1, 1);
        Frames(1);
        // The fade out starts from the 0.2 reached so far, so one frame may take it down to 0.18
        // at most. Starting from the full 0.4 would be heard as a jump.
        Assert.InRange(source.Volume, before * 0.9f, before);

        player.stopMusic(0.5f);
        Frames(10);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void The_volume_moves_smoothly_and_a_fade_ends_on_it()
    {
        player.playMusic(calm, 0, 0);
        Frames(2);
        player.setMusicVolume(0.5f, 0);
        Assert.Equal(0.5f, source.Volume);
        // From 0.5 to 1 in 2 seconds: ten frames are half the way, 0.75.
        player.setMusicVolume(1, 2);
        Frames(10);
        Assert.Equal(0.75f, source.Volume, 0.001f);
        Frames(11);
        Assert.Equal(1, source.Volume);

        player.playMusic(brave, 0, 1);
        Frames(5);
        // Changed in mid-fade, the volume becomes the new goal, so the fade ends on 0.3 instead of
        // 1.
        player.setMusicVolume(0.3f, 0);
        Frames(10);
        Assert.Equal(0.3f, source.Volume, 0.001f);
    }

    [Fact]
    public void Only_a_track_that_is_playing_already_goes_on_when_it_is_asked_for()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        Ask("base", frames: 100);
        Ask("base", frames: 5);
        Assert.Equal((0.4f, MusicPlayerStatus.Playing), (source.Volume, player.status));
        // 105 frames make 10.5 seconds, so the second request did not restart the track. After
        // "title" has played, "base" begins from the start again.
        Assert.InRange(source.Time, 10, 11);

        Ask("title", frames: 50);
        Ask("base", frames: 10);
        Assert.InRange(source.Time, 0, 1.5f);
        AssetStore.Clear();

        static void Ask(string track, int frames)
        {
            MusicManager.play(track, 0.5f, 0.5f);
            Frames(frames);
        }
    }

    [Fact]
    public void A_missing_track_leaves_the_music_alone()
    {
        player.playMusic(calm, 0, 0);
        MusicManager.play("no such music", 0, 0);
        Frames(2);
        Assert.Equal((calm, ""), (player.Track, MusicManager.current));
        Assert.Contains("There is no music 'no such music'.", Complaints);
    }
}
