using Vellmarch.Shared.Stories;

namespace Vellmarch.Tests.Client.Stories;

public sealed class StoryWalkTests
{
    private const int Female = 0, Male = 1;

    private readonly List<string> complaints = [];

    /// <summary>Returns the lines in the order in which they are shown, with the same answer to each question.</summary>
    private string Tell(int? gender, int answer, params EventNode[] nodes)
    {
        List<string> told = [];
        for (StoryWalk walk = new(nodes, gender, complaints.Add); walk.Current != null;)
        {
            told.AddRange(walk.Read().Where(static node => node.Waits).Select(static node => node.message ?? "?"));
            if (walk.Current?.command == EventNode.Switch)
                walk.Answer(answer);
            else
                walk.GoOn();
        }
        return string.Join(" ", told);
    }

    private static EventNode Line(string message, string? to = null, string? tag = null, string? femaleTo = null) =>
        new() { message = message, to = to, tag = tag, femaleTo = femaleTo };

    [Theory]
    [InlineData(Female, "a c d", "Tag:gone is not exist.")]
    [InlineData(Male, "a b c d", "Tag:gone is not exist.")]
    [InlineData(null, "a b c d", "Tag:gone is not exist.")]
    public void Links_lead_on_and_a_missing_one_to_what_stands_next(int? gender, string told, string complaint)
    {
        Assert.Equal(
            told, Tell(gender, 0, Line("a", femaleTo: "c"), Line("b", to: "c"), Line("x"), Line("c", to: "gone", tag: "c"), Line("d")));
        Assert.Equal([complaint], complaints);
    }

    [Theory]
    [InlineData(Female, 0, "? b c")]
    [InlineData(Male, 0, "? c")]
    [InlineData(Male, 1, "?")]
    [InlineData(Male, 7, "?", "unknown index:7")]
    public void Answers_lead_where_they_say_or_end_the_story(int gender, int answer, string told, params string[] complaint)
    {
        EventNode question = new() { command = EventNode.Switch, option = [new() { to = "b", maleTo = "c" }, new() { to = "gone" }] };
        Assert.Equal(told, Tell(gender, answer, question, Line("b", tag: "b"), Line("c", tag: "c")));
        Assert.Equal(["Tag:gone is not exist.", .. complaint], complaints);
    }
}
