using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Club;
using Vellmarch.Engine.Testing;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class ReadingTests : PlayTest
{
    private const float Step = 1 / 15f;

    protected override bool AreSeasoned => true;

    [Fact]
    public void Letters_stay_large_enough_in_a_small_window()
    {
        List<string> complaints = [];
        foreach (string page in (string[])["lobby", "quests", "units", "details", "details-growth", "armory", "market", "deploy", "battle",
            "hud-result"])
        {
            PlayAs(page);
            Screen.Resize(1024, 768);
            Shot shot = Shots.All[page];
            Routine pose = shot.Begin();
            for (float waited = 0; !pose.IsDone; waited += Step)
            {
                Assert.True(waited < shot.Limit, $"'{page}' does not come.");
                BackgroundWork.AwaitAll(TimeSpan.FromSeconds(2));
                Frames(1, Step);
            }
            Frames(15, Step);
            Assert.NotEqual("nothing", Sight.Describe());
            complaints.AddRange(Legibility.Complain().Select(text => $"{page}: {text}"));
        }
        Assert.Empty(complaints);
    }

    [Fact]
    public void What_members_of_the_club_read_keeps_to_its_place_in_a_small_window()
    {
        Screen.Resize(1024, 576);
        EnterLobby(static account => account.clubEndDate = DateTimeTextConverter.ToText(ClientData.ServerNow.AddDays(200)));
        UIFrameManager.Open<ClubPage>();
        Player.Find("Packed and warm.");
        foreach ((string place, string part) in new[] { ("club", "days"), ("join 0", "what"), ("join 0", "price"), ("join 1", "price") })
        {
            Widget outer = Player.Find(place);
            Box room = outer.WorldBox, text = outer.Object.FindBelow(part)!.Get<Widget>()!.WorldBox;
            Assert.True(text.Left >= room.Left && text.Right <= room.Right, $"'{part}' runs out of '{place}'.");
        }
    }

    /// <summary>Letters don't shrink with the window, so what goes by their height could grow for ever.</summary>
    [Fact]
    public void The_lobby_opens_in_windows_of_all_sizes()
    {
        Screen.Resize(921, 518);
        EnterLobby();
        for (int width = 640; width <= 1280; width += 64)
        {
            Screen.Resize(width, width * 9 / 16);
            Assert.InRange(new Ribbon { Text = "leads" }.FontSize, 1, 28);
        }
        Assert.NotEqual("nothing", Sight.Describe());
    }
}
