using Vellmarch.Client.Stories;
using Vellmarch.Engine;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Tests.Client.Stories;

public sealed class StoryPlayerTests : ClientTest
{
    private static EventMode Tell(params EventNode[] nodes)
    {
        EventMode player = Scenes.Active.Add(new EventMode());
        player.ShowCustomEvent(nodes);
        Frames(6);
        return player;
    }

    /// <summary>While a story is told pages leave the back key to it.</summary>
    [Fact]
    public void However_a_story_ends_pages_answer_the_back_key_again()
    {
        foreach (Action<EventMode> end in (Action<EventMode>[])
        [
            static player => player.Destroy(),
            static player => player.Skip(),
            static player => { player.Skip(); player.Skip(); player.Destroy(); },
        ])
        {
            EventMode other = Tell(new EventNode { message = "Still here?" }), player = Tell(new EventNode { message = "So far." });
            end(player);
            Frames(10);
            Assert.False(player);
            Assert.True(EventMode.eventRunning);
            other.Destroy();
            Frames(1);
            Assert.False(EventMode.eventRunning);
        }
    }

    [Fact]
    public void Commands_that_lead_in_a_circle_end_the_story()
    {
        EventMode player = Tell(new EventNode { command = "clear", tag = "again" }, new EventNode { command = "mute", to = "again" });
        Frames(10);
        Assert.False(player);
        Assert.Contains(Complaints, static line => line.Contains("circle"));
    }
}
