namespace Vellmarch.Ui.Overlays;

/// <summary>A short message that needs no answer. It comes down over the page and disappears by itself.</summary>
public sealed class Notice : Panel
{
    private const float Arrives = 0.25f, Below = 96, SlipHeight = 44, Border = 28;

    /// <summary>The least time for reading, in seconds, and that for each letter of long texts.</summary>
    private const float Stays = 3.5f, PerLetter = 0.055f;

    private const int AboveAll = 140;

    private static Notice? shown;

    private readonly Label words;
    private readonly GlassPanel slip;

    private Notice()
    {
        (Name, OnTop) = ("notice", true);
        Children.Add(slip = new GlassPanel
        {
            Name = "slip", Height = SlipHeight,
            Children = { (words = new Label { Name = "words", Style = Lettering.Strong.In(Palette.Paper) }) },
        });
    }

    /// <summary>Whether the player is reading one. Another would take its place at once.</summary>
    public static bool IsRead => shown.IsShown();

    public static void Show(string text)
    {
        if (!shown)
        {
            shown = new Notice();
            shown.Object.KeepAcrossScenes();
        }
        (Vector2 hidden, Vector2 seen) = (new(0, Screen.Visible.Top + SlipHeight), new(0, Screen.Visible.Top - Below));
        shown.Show();
        // What is said about an open question isn't left in its shade.
        shown.Depth = MessageBox.instance is { showing: true } ? MessageBox.AboveAll + 1 : AboveAll;
        shown.words.Text = text;
        shown.slip.Width = shown.words.Width + 2 * Border;
        shown.slip.Position = hidden;
        float stays = Math.Max(Stays, PerLetter * text.Length);
        shown.slip.MoveTo(seen, Arrives).With(Ease.OutCubic)
            .Then(() => shown.slip.MoveTo(hidden, Arrives).With(Ease.InCubic, delay: stays).Then(shown.Hide).InRealTime = true)
            .InRealTime = true;
    }
}
