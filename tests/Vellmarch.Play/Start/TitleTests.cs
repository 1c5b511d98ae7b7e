using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Tests.Play;

/// <summary>What players can do on the title screen with their account and the files on their device.</summary>
public class TitleTests : PlayTest
{
    [Fact]
    public void Tidying_up_deletes_downloaded_pictures_and_keeps_the_account()
    {
        EnterLobby();
        string name = ClientData.instance.AvatarData!.name!;
        Directory.CreateDirectory(DownloadImgManager.bannerDirectory);
        string picture = Path.Combine(DownloadImgManager.bannerDirectory, "12345"),
            other = Path.Combine(DownloadImgManager.bannerDirectory, "notes.txt");
        File.WriteAllText(picture, "");
        File.WriteAllText(other, "");
        GoToTitle();
        Player.Press("clear cache");
        Player.Press("yes");
        Player.Press("ok");
        Assert.False(File.Exists(picture));
        Assert.True(File.Exists(other));
        Player.Press("begin");
        Player.Find("way on");
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
    }

    [Fact]
    public void The_board_with_news_leads_back_to_the_list()
    {
        EnterLobby();
        GoToTitle();
        Player.Press("A word before you set out");
        Player.Find("the first lamp on the road");
        Player.Press("former page");
        Player.Press("A word before you set out");
        Player.Find("the first lamp on the road");
        Player.Tap(Key.Escape);
        Player.Wait(0.5f);
        Assert.False(Player.Sees("close news"));
    }

    [Fact]
    public void A_forgotten_account_comes_back_with_its_code_but_not_with_another()
    {
        PlayAs("guest");
        EnterLobby();
        string name = ClientData.instance.AvatarData!.name!;
        Player.Press("settings");
        Player.Press("transfer");
        Player.Press("yes");
        string code = Keys.Clipboard.Get().Split(' ')[^1];
        Assert.NotEqual("", code);

        GoToTitle();
        Player.Press("forget account");
        Player.Press("yes");
        Player.Wait(0.5f);
        Player.Press("yes");
        Player.Press("ok");
        // The prologue is offered to newcomers only.
        Player.Press("begin");
        Player.Find("enter");
        // A new player would be told everything.
        Assert.True(Teacher.HasLesson("OpenUnit"));

        TakeOver("wrong");
        Assert.Contains("No account", Player.TextOf("text"));
        // The window waits with what was entered.
        Player.Press("ok");
        Player.WaitUntilGone("ok");
        Player.Press("cancel");
        TakeOver(code);
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("way on");
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
        Assert.False(Teacher.HasLesson("OpenUnit"));
    }

    [Fact]
    public void A_wrong_code_does_not_cost_an_account_whose_file_is_damaged()
    {
        PlayAs("guest");
        EnterLobby();
        string name = ClientData.instance.AvatarData!.name!;
        LocalFileHandler.instance.Save("damaged", "userDataCache");
        GoToTitle();
        TakeOver("wrong");
        Player.Press("ok");
        Player.WaitUntilGone("ok");
        Player.Press("cancel");
        Player.Press("enter");
        Player.Find("way on");
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
    }

    /// <summary>The server's owner puts back too old a copy, and later the right one.</summary>
    [Fact]
    public void Whoever_began_anew_gets_their_account_back_when_the_server_knows_it_again()
    {
        EnterLobby();
        string name = ClientData.instance.AvatarData!.name!;
        RestartServer(static folder =>
        {
            File.Move(Path.Combine(folder, "accounts.db"), Path.Combine(folder, "right.db"));
            // A server that has been running for some seconds would bring its own copy back.
            if (Path.Combine(folder, "copies") is var copies && Directory.Exists(copies))
                Directory.Delete(copies, recursive: true);
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.Find("agree");
        RestartServer(static folder => File.Move(Path.Combine(folder, "right.db"), Path.Combine(folder, "accounts.db"), overwrite: true));
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.Find("way on");
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
    }

    [Fact]
    public void Whoever_begins_on_a_device_that_an_account_has_left_is_told_everything()
    {
        PlayAs("first");
        EnterLobby();
        MoveToSecondDevice();
        PlayAs("first");
        Assert.False(Teacher.HasLesson("OpenUnit"));
        Player.Press("begin");
        Player.Press("yes");
        Player.Find("agree");
        Assert.True(Teacher.HasLesson("OpenUnit"));
    }

    [Fact]
    public void Whoever_begins_on_a_device_that_an_account_has_left_does_not_get_it_from_an_older_copy_of_the_server()
    {
        PlayAs("first");
        EnterLobby();
        RestartServer(static folder => File.Copy(Path.Combine(folder, "accounts.db"), Path.Combine(folder, "older.db")));
        MoveToSecondDevice();
        PlayAs("first");
        Player.Press("begin");
        Player.Press("yes");
        Player.Find("agree");
        RestartServer(static folder => File.Move(Path.Combine(folder, "older.db"), Path.Combine(folder, "accounts.db"), overwrite: true));
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.Find("agree");
    }

    /// <summary>The player had agreed to begin anew before, but the server knew the account again after all.</summary>
    [Fact]
    public void A_forgotten_account_does_not_come_to_the_next_player()
    {
        EnterLobby();
        Assert.True(Credential.AskAgain());
        GoToTitle();
        Player.Press("forget account");
        ForgetAndBeginAnew();
    }

    [Fact]
    public void A_move_that_was_not_answered_is_finished_before_another_account_is_made()
    {
        EnterLobby();
        string name = ClientData.instance.AvatarData!.name!;
        BaseLobbyMode former = BaseLobbyMode.instance!;
        BaseLobbyMode.GoBackTitle();
        Player.Press("account");
        Player.Press("forget account");
        string code = CodeIn(Player.TextOf("text"));
        Player.Press("yes");
        Player.Press("yes");
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("enter");
        Assert.NotNull(Credential.BeginMove(code));
        Player.Press("enter");
        Player.Find("way on");
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
        Assert.Null(Credential.Move);
        Assert.NotSame(former, BaseLobbyMode.instance);
    }

    /// <summary>The lobby is kept while its player is elsewhere, but its pages must show nothing of that player to another one.</summary>
    [Fact]
    public void A_new_player_gets_a_new_lobby()
    {
        EnterLobby();
        BaseLobbyMode former = BaseLobbyMode.instance!;
        BaseLobbyMode.GoBackTitle();
        Player.Press("account");
        Player.Press("forget account");
        ForgetAndBeginAnew();
        Assert.NotSame(former, BaseLobbyMode.instance);
    }

    [Fact]
    public void An_account_that_takes_the_place_of_another_leaves_a_way_back_to_it()
    {
        EnterLobby();
        string first = ClientData.instance.AvatarData!.name!;
        BaseLobbyMode.GoBackTitle();
        Player.Press("account");
        Player.Press("forget account");
        string code = CodeIn(Player.TextOf("text"));
        ForgetAndBeginAnew();
        string second = ClientData.instance.AvatarData!.name!;

        GoToTitle();
        TakeOver(code);
        code = CodeIn(Player.TextOf("text"));
        Player.Press("yes");
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("way on");
        Assert.Equal(first, ClientData.instance.AvatarData!.name);

        GoToTitle();
        TakeOver(code);
        Player.Press("yes");
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("way on");
        Assert.Equal(second, ClientData.instance.AvatarData!.name);
    }

    [Fact]
    public void A_battle_waits_while_somebody_else_plays_on_the_same_device()
    {
        EnterBattle();
        GoToTitle();
        Player.Press("forget account");
        string code = CodeIn(Player.TextOf("text"));
        ForgetAndBeginAnew();

        GoToTitle();
        TakeOver(code);
        Player.Press("yes");
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("An unfinished battle");
        Player.Press("yes");
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
    }

    [Fact]
    public void Whoever_guesses_too_many_codes_still_gets_into_their_own_account()
    {
        EnterLobby();
        BaseLobbyMode.GoBackTitle();
        Player.Press("account");
        for (int i = 0; i < 6; i++)
        {
            TakeOver("wrong" + i);
            Player.Press("yes");
            Player.Press("ok");
            Player.WaitUntilGone("ok");
            if (Player.Sees("cancel"))
                Player.Press("cancel");
        }
        Player.Press("enter");
        Player.Find("way on");
        Assert.Null(Credential.Move);
    }

    /// <summary>The transfer code in a question, which is printed in a colour of its own.</summary>
    private static string CodeIn(string text) => text.Split("[B5362B]")[1].Split("[-]")[0];

    /// <summary>Answers that this device shall forget its account, and makes another one.</summary>
    private void ForgetAndBeginAnew()
    {
        Player.Press("yes");
        Player.Wait(0.5f);
        string[] road =
        [
            "yes", "ok", "begin", "enter", "agree", "accept", "female", "random name", "create", "skip",
        ];
        Array.ForEach(road, button => Player.Press(button));
        Player.Find("way on");
    }

    private void TakeOver(string code)
    {
        Player.Press("transfer");
        Player.Write("code", code);
        Player.Press("take over");
    }

    /// <summary>Moves the account of this device to another one, as its player does.</summary>
    private void MoveToSecondDevice()
    {
        GoToTitle();
        Player.Press("forget account");
        string code = CodeIn(Player.TextOf("text"));
        PlayAs("second");
        Player.Press("begin");
        Player.Press("no");
        TakeOver(code);
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("way on");
    }

    private void GoToTitle()
    {
        StartGameAgain();
        Player.Press("account");
    }
}
