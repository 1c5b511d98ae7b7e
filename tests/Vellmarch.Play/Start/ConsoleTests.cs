using Vellmarch.Client.Tools;

namespace Vellmarch.Tests.Play;

/// <summary>Commands do what pages do, and say why something cannot be done.</summary>
public sealed class ConsoleTests : PlayTest
{
    protected override bool AreSeasoned => true;

    [Fact]
    public void Weapons_are_handled_by_words()
    {
        EnterLobby();
        GmConsole.Start();
        Player.Tap(Key.Grave);
        Player.Find("line");
        Keys.Type("weapons");
        Player.Tap(Key.Enter);
        List<WeaponObject> weapons = ClientData.instance.userData!.weapons!;
        int count = weapons.Count;
        string first = $"0. {ClientData.instance.GetAnyName("weapon", weapons[0].id)}, level {weapons[0].lv}";
        Player.WaitUntil("the list", () => Answers.Contains(first));

        Say("weaponlock 0 1");
        Player.WaitUntil("the lock", static () => ClientData.instance.userData!.weapons![0].locked);
        Say("sellweapon 0");
        Say("sellweapon 99999");
        Player.WaitUntil("a refusal", static () => Answers.Contains("There is no weapon with that number."));
        Say("equip 2000");
        Player.WaitUntil("help", static () => Answers.Contains("It takes: unit number place."));
        Assert.Equal(count, ClientData.instance.userData!.weapons!.Count);
        Say("go");
        Player.WaitUntil("help", static () => Answers.Contains("It takes: address."));
        Say("go /teampage/");
        Player.Tap(Key.Grave);
        Player.WaitUntilGone("line");
        Player.Find("dismiss");
    }

    private static IEnumerable<string> Answers =>
        SceneObject.Find("answers")!.GetAllBelow<Label>().Select(static label => label.Text);

    private void Say(string line)
    {
        Keys.Type(line);
        Player.Tap(Key.Enter);
        Player.Wait(0.3f);
    }
}
