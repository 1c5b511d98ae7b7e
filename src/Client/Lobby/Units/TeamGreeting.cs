namespace Vellmarch.Client.Lobby.Units;

/// <summary>Somebody of a team who greets the player, beside the title of the page.</summary>
public sealed class TeamGreeting : Widget
{
    /// <summary>Beside the title there is room for a line of this width.</summary>
    private const float MostWidth = 484;

    private readonly PortraitCard speaker;
    private readonly SpeechBubble words;

    public TeamGreeting()
    {
        (Name, Size) = ("greeting", Vector2.Zero);
        Children.Add(speaker = new PortraitCard { Name = "speaker", Width = 56, Height = 60, Touchable = false });
        Children.Add(words = new SpeechBubble
        {
            Name = "words", Style = Lettering.Body.At(16), Wraps = false, Fit = TextFit.Shrink, Pivot = Pivot.Left,
            Position = new Vector2(50, 0),
        });
    }

    /// <summary>Lets one of the members greet, if any of them has something to say.</summary>
    public void Greet(IEnumerable<int> members)
    {
        foreach (int member in members.OrderBy(static _ => Random.Shared.Next()))
        {
            if (GreetingSpeaker.GetGreetingMsg(member) is not { Length: > 0 } text)
                continue;
            speaker.Fill(ShownUnit.Own(member));
            (words.Text, words.Width) = (text, 0);
            words.Width = Math.Min(words.Width, MostWidth);
            this.Show();
            return;
        }
        this.Hide();
    }
}
