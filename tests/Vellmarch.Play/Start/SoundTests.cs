using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Tests.Play;

public class SoundTests : PlayTest
{
    /// <summary>Records the music of each frame.</summary>
    private sealed class Ear : Component
    {
        public List<(string Track, float Volume)> Heard { get; } = [];

        protected override void OnLateUpdate()
        {
            AudioSource source = MusicManager.getMusicPlayer().Object.Get<AudioSource>()!;
            if (source is { IsPlaying: true, Clip: { } track })
                Heard.Add((track.Name, source.Volume));
        }
    }

    [Fact]
    public void Music_fades_from_place_to_place_without_a_jump()
    {
        Ear ear = new();
        ear.Object.KeepAcrossScenes();
        EnterLobby();
        PrepareNext();
        Player.Wait(3);
        Player.Press("to battle");
        Player.Press("skip");
        Player.Find("end turn");
        Player.Wait(3);
        string[] tracks = [.. ear.Heard.Select(static entry => entry.Track).Distinct()];
        Assert.Equal(["op", "title", "base", "base2", "ally"], tracks);
        Assert.All(
            tracks, track => Assert.InRange(ear.Heard.Where(entry => entry.Track == track).Max(static entry => entry.Volume), 0.9f, 1));
        foreach (((string track, float volume), (string next, float changed)) in ear.Heard.Zip(ear.Heard.Skip(1)).Skip(1))
            Assert.True(MathF.Abs(changed - volume) < 0.2f, $"{track} {volume} is followed by {next} {changed}");
    }

    [Theory]
    [InlineData(1, "ally", "enemy", "ally")]
    [InlineData(2, "village")]
    public void A_stage_has_its_own_music_or_that_of_whoever_moves(int stage, params string[] tracks)
    {
        if (stage > 1)
            EnterLobby(static account => (account.questProgress, account.questComplete) = (new() { ["1"] = 1 }, new() { ["1"] = [1, 1] }));
        else
            EnterLobby();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, stage)));
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        List<string> heard = [MusicManager.current];
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the next turn", () =>
        {
            if (MusicManager.current != heard[^1])
                heard.Add(MusicManager.current);
            return SceneController.ins!.Battle.gameState.TurnCount > 1 && SceneController.ins.Input.IsListening;
        });
        Assert.Equal(tracks, heard);
    }

    [Fact]
    public void The_music_of_a_victory_is_heard_once_and_that_of_the_inn_goes_on()
    {
        EnterLobby();
        AudioSource source = MusicManager.getMusicPlayer().Object.Get<AudioSource>()!;
        MarchOn();
        WinBattle();
        Assert.Equal("victory", MusicManager.current);
        Assert.False(source.Loop);
        // Whoever reads on is not left in silence.
        Player.Wait(15);
        Assert.Equal("story_warm", MusicManager.current);
        GoHome();
        Assert.True(source.Loop);
    }

    [Fact]
    public void Whoever_sets_the_volume_of_voices_hears_one()
    {
        IAudioDevice before = Listener.Device;
        Recorder recorder = new(before);
        EnterLobby();
        Player.Press("settings");
        Box slider = Player.Find("voices").WorldBox;
        Player.Step(10);
        Listener.Device = recorder;
        Pointer.MoveTo(slider.Left + slider.Width * 0.8f, slider.Center.Y);
        Pointer.Press();
        Player.Step(2);
        Pointer.Release();
        Player.Step(2);
        Listener.Device = before;
        Assert.Equal(["2005_stage_0"], recorder.Heard);
        Assert.Equal(0.8f, CVManager.getMusicPlayer().volume, 0.02f);
        StartGameAgain();
        Assert.InRange(ClientData.instance.systemSetting.Volumn_CV, 78, 82);
    }

    [Fact]
    public void Each_press_is_heard_once()
    {
        EnterLobby(static account => (account.gold, account.gem) = (5000, 400));
        Player.Find("market");
        IAudioDevice before = Listener.Device;
        Recorder recorder = new(before);
        Listener.Device = recorder;
        string[] road =
        [
            "market", "item 14", "PlusThick", "most", "Minus", "buy", "no", "tab Karma", "kind Shop_items", "summon", "Open Bell",
            "everybody", "close", "ring once", "no", "units", "sort", "close", "back",
        ];
        List<string> wrong = [];
        foreach (string button in road)
        {
            recorder.Heard.Clear();
            Player.Press(button);
            Player.Wait(1);
            if (recorder.Heard.Count != 1)
                wrong.Add($"{button}: {string.Join(' ', recorder.Heard)}");
        }
        Listener.Device = before;
        Assert.Empty(wrong);
    }

    private sealed class Recorder(IAudioDevice device) : IAudioDevice
    {
        public List<string> Heard { get; } = [];

        public IVoice Play(Sound sound, bool loops)
        {
            Heard.Add(sound.Name);
            return device.Play(sound, loops);
        }
    }
}
