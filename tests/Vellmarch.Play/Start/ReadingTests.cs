using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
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
            Open(page);
            complaints.AddRange(Legibility.Complain().Select(text => $"{page}: {text}"));
        }
        Assert.Empty(complaints);
    }

    /// <summary>Something that lies over it, or a widget that lets touches through, would keep a note from ever being read.</summary>
    [Fact]
    public void The_pointer_reaches_all_that_explains_itself_or_closes_with_a_click()
    {
        List<string> missed = [];
        int count = 0;
        foreach (string page in (string[])["lobby", "deploy", "details", "legion-traps", "yard-company", "battle-effects", "battle-menu"])
        {
            Open(page);
            Widget[] listening = [.. Scenes.Active.Roots.Concat(Scenes.Kept.Roots).SelectMany(static root => root.GetAllBelow<Component>())
                .Where(static part => part is Explains or Tooltip or Blocker { Clicked: not null })
                .Select(static part => part.Object.Get<Widget>()).OfType<Widget>().Where(static part => !IsBehindCloseUp(part))];
            count += listening.Length;
            missed.AddRange(listening.Where(Sight.IsOutOfReach).Select(part => $"{page}: {part.Name} in {part.Parent?.Name}"));
        }
        Assert.True(count > 50, "There is hardly anything to reach.");
        Assert.Empty(missed);
    }

    private static bool IsBehindCloseUp(Widget part) =>
        UIFrameManager.HasCloseUp && part.Object.GetAbove<UIFramePage>() is not (null or CloseUpPage);

    /// <summary>Opens a page in a small window, for a player who has just come.</summary>
    private void Open(string page)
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
