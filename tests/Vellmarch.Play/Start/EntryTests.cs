using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Tests.Play;

public class EntryTests : PlayTest
{
    [Fact]
    public void The_whole_way_in_can_be_played_by_keys()
    {
        Player.Find("begin");
        Player.Wait(1);
        Player.Tap(Key.Enter);
        Player.Find("no");
        Player.WaitUntil("the focus on 'yes'", static () => KeyFocus.Current?.Name == "yes");
        Player.Tap(Keys.Back);
        GoTo("enter");
        GoTo("agree");
        // Another Enter leads in, and doesn't take the word back.
        Player.WaitUntil("the focus on 'accept'", static () => KeyFocus.Current?.Name == "accept");
        foreach (string button in (string[])["accept", "male", "next hair", "random name", "create"])
            GoTo(button);
        GoTo("skip");
        Player.Find("way on");
        GoTo("settings");
        Player.Find("full screen");
        Player.Tap(Keys.Back);
        Player.Find("way on");
    }

    [Fact]
    public void The_first_presents_wait_at_home_until_a_newcomer_has_won()
    {
        string[] road = ["begin", "no", "enter", "agree", "accept", "male", "random name", "create", "skip"];
        Array.ForEach(road, button => Player.Press(button));
        Player.Find("way on");
        Player.Wait(2);
        Assert.False(Player.Sees("calendar"));
        Teacher.KnowAll();
        MarchOn();
        WinAndGoHome();
        Player.Find("set out");
        Player.Wait(1);
        Assert.False(Player.Sees("calendar"));
        Player.Press("home");
        TakePresents();
        Player.Find("way on");
    }

    /// <summary>Moves the focus to a button with the Tab key, and presses it.</summary>
    private void GoTo(string button)
    {
        Player.Find(button);
        Player.Wait(1);
        Player.WaitUntil($"the focus on '{button}'", () =>
        {
            if (KeyFocus.Current?.Name == button)
                return true;
            Player.Tap(Key.Tab);
            return false;
        });
        Player.Tap(Key.Enter);
    }

    [Fact]
    public void A_new_player_makes_a_figure_and_stands_in_the_lobby_and_is_back_there_after_one_touch()
    {
        Player.Press("begin");
        Player.Press("no");
        Player.Press("enter");
        Player.Press("agree");
        Player.Press("accept");
        Player.Find("female");
        Player.Tap(Keys.Back);
        Player.Wait(1);
        Assert.False(Player.Sees("next hair"));
        Player.Press("female");
        Player.Press("next hair");
        Player.Press("random name");
        Player.Press("create");
        Player.WaitUntil(
            "the lobby is open", () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.AvatarData != null);
        string name = ClientData.instance.AvatarData!.name!;
        Assert.InRange(name.Length, 1, 6);
        Assert.Equal(4, ClientData.instance.userData!.units!.Count);

        StartGameAgain();
        Player.Press("begin");
        Player.WaitUntil("the lobby is open again", () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode
            && ClientData.instance.AvatarData != null);
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
        Assert.Equal("", string.Join('\n', Complaints));
    }

    [Fact]
    public void Colours_begin_again_after_the_last_one()
    {
        foreach (string button in (string[])["begin", "no", "enter", "agree", "accept", "male", "random name"])
            Player.Press(button);
        foreach ((string button, int colors) in ((string, int)[])[("next hair colour", 10), ("next eye colour", 6),
            ("next skin colour", 5)])
        {
            for (int i = 0; i < colors; i++)
                Player.Press(button);
        }
        Player.Press("create");
        Player.Find("way on");
        AvatarObject figure = ClientData.instance.AvatarData!;
        CharactorGen first = new();
        Assert.Equal(
            (first.HairColorID, first.EyesColorID, first.SkinColorID), (figure.hairColorID, figure.eyesColorID, figure.skinColorID));
    }
}
