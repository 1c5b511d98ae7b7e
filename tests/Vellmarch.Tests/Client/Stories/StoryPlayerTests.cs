using Vellmarch.Client.Stories;
using Vellmarch.Engine.Testing;
using Vellmarch.Skin.Widgets;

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

    /// <summary>While a story is running, pages ignore the back key.</summary>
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
        Complaints.Take("circle");
    }

    /// <summary>Text, answers, log and question, operated with the keyboard alone.</summary>
    [Fact]
    public void A_story_is_read_by_keys_and_escape_never_takes_it_away_at_once()
    {
        EventMode player = Tell(
            new EventNode { name = "Latch", message = "Still here? I only ask because the hill is not." },
            new EventNode
            {
                command = EventNode.Switch, option = [new() { message = "So far.", to = "a" }, new() { message = "Which hill?", to = "b" }],
            },
            new EventNode { tag = "a", message = "Ah. You're from round here." },
            new EventNode { tag = "b", message = "That one." });
        Driver reader = new() { Frame = 0.1f };

        reader.Tap(Key.Space);
        reader.Tap(Key.Space);
        reader.Find("answer 2");
        reader.Tap(Key.Space);
        reader.Press("story log");
        reader.Tap(Keys.Back);
        Assert.False(reader.Sees("close log"));
        reader.Tap(Keys.Back);
        reader.Find("yes");
        reader.Tap(Keys.Back);
        reader.WaitUntilGone("yes");
        reader.Tap(Key.Digit1 + 1);
        Assert.Equal("That one.", reader.TextOf("line"));
        reader.Tap(Keys.Back);
        reader.Press("yes");
        reader.Wait(1);
        Assert.False(player);
    }

    /// <summary>The text appears at the same speed at every frame rate.</summary>
    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 240f)]
    public void Words_are_typed_at_the_same_pace_on_every_screen(float frame)
    {
        TypedLabel label = Scenes.Active.Add(new TypedLabel());
        label.Type("[FFB437]Taper[-], dear, and leave it on. Then say good evening, and mind the step.");
        Frames((int)(0.25f / frame), frame);
        Assert.InRange(label.Written!.Value, 22, 24);
        label.Finish();
        Assert.True(label.IsWritten);
    }

    [Fact]
    public void People_keep_their_side_though_a_third_one_has_asked_in_between()
    {
        const int Mantel = 2036, Bucket = 2000, Latch = 2008, Cross = EventNode.Moods;
        int[] faces = [Mantel, Bucket, Bucket + Cross, EventNode.Narrator, Latch, Mantel, Bucket, Mantel + Cross, Latch];
        StorySpeakers speakers = Scenes.Active.Add(new StorySpeakers(apart: 330));
        speakers.Cast(Lines(faces), []);
        foreach (int face in faces.Where(static face => face != EventNode.Narrator))
        {
            speakers.Speak(face);
            // Latch only speaks to Mantel afterwards, so he stands where Bucket does.
            Assert.Equal(face % Cross == Mantel, speakers.SpeaksRight);
        }

        // Whoever speaks first in the next story, both stand where they stood.
        speakers.Cast(Lines([Bucket, Mantel, Bucket]), Lines(faces));
        speakers.Speak(Bucket);
        Assert.False(speakers.SpeaksRight);

        static IEnumerable<EventNode> Lines(int[] faces) => faces.Select(static face => new EventNode { faceID = face });
    }
}
