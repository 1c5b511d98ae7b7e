using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Engine.Audio;
using Vellmarch.Tests.Engine.Audio;

namespace Vellmarch.Tests.Client.Audio;

public class MusicTests : ClientTest
{
    private readonly Sound calm = Silent.Sound("calm", 60), brave = Silent.Sound("brave", 60);

    private static float Volume => MusicManager.getMusicPlayer().Object.Get<AudioSource>()!.Volume;

    [Fact]
    public void One_track_fades_into_the_next_at_the_players_volume()
    {
        ClientData.instance.systemSetting.Volumn_Background = 40;
        MusicPlayer player = MusicManager.getMusicPlayer();
        player.playMusic(calm, 1, 1);
        Frames(5);
        Assert.Equal(0.2f, Volume, 0.001f);
        Frames(7);
        Assert.Equal((0.4f, MusicPlayerStatus.Playing), (Volume, player.status));

        player.playMusic(brave, 1, 1);
        Frames(5);
        Assert.Equal((0.2f, brave), (MathF.Round(Volume, 3), player.Track));
        Frames(20);
        Assert.Equal((0.4f, "Music Emitter - brave"), (Volume, player.Name));

        player.playMusic(calm, 1, 1);
        player.stopMusic(0.5f);
        Frames(10);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void Tracks_that_take_turns_go_on_where_they_stopped()
    {
        MusicPlayer player = MusicManager.getMusicPlayer();
        player.Remembers = true;
        player.playMusic(calm, 0, 0);
        Frames(100);
        player.playMusic(brave, 0, 0);
        Frames(50);
        player.playMusic(calm, 0, 0);
        Frames(10);
        Assert.InRange(player.Object.Get<AudioSource>()!.Time, 10, 12);
    }
}
