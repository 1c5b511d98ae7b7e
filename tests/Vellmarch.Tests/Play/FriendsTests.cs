using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Data;

namespace Vellmarch.Tests.Play;

/// <summary>What players do with each other, each at a device of their own.</summary>
public class FriendsTests : PlayTest
{
    [Fact]
    public void Two_players_find_each_other_by_number_and_talk_and_lend_companions()
    {
        PlayAs("first");
        EnterLobby();
        string first = ClientData.instance.userData!.UID!, number = ClientData.instance.userData.publicID!;
        PlayAs("second");
        EnterLobby();
        string second = ClientData.instance.userData!.UID!;
        OpenFolk("find");
        Player.Write("number", number);
        Player.Press("search");
        Player.Press($"player {first}");
        Player.Press("meet");
        Player.Press("yes");
        Player.Press("ok");

        PlayAs("first");
        Player.Press("begin");
        Player.Find("way on");
        OpenFolk("requests");
        Player.Press($"player {second}");
        Player.Press("meet");
        Player.WaitUntil("the friendship", () => ClientData.instance.userData!.friends!.Contains(second));
        Player.WaitUntilGone($"player {second}");
        OpenFolk("friends");
        Player.Press($"player {second}");
        Player.Press("meet");
        Player.Write("something", "The [FF0000]soup is ready.");
        Player.Press("say");
        Player.Find("The (FF0000)soup is ready.");

        PlayAs("second");
        Player.Press("begin");
        Player.Find("way on");
        OpenFolk("friends");
        Player.Find("Has written to you");
        Player.Press($"player {first}");
        Player.Press("meet");
        Player.Find("The (FF0000)soup is ready.");
        Player.Press("back");
        Player.Press("march on");
        Player.Press("place 4");
        Player.Press($"player {first}");
        Player.Press("ask along");
        Player.Press("to battle");
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.Contains(SceneController.ins!.Battle.Units, unit => unit.ownerUID == first);
    }

    /// <param name="tab">The word by which its address knows it.</param>
    private void OpenFolk(string tab)
    {
        if (!Player.Sees("tab Social_find"))
            Player.Press("friends");
        Player.Press("tab Social_" + tab);
    }
}
