namespace Vellmarch.Client.Castles;

/// <summary>A line of the report or of the chat, as high as its text. Its icon shows what happened, the colour which side did it.</summary>
public sealed class FieldNote : Widget
{
    private const float Full = 308, Sign = 28;

    /// <param name="isOurs">Whether the player's side did it; null for chat.</param>
    public FieldNote(string icon, string text, bool? isOurs)
    {
        (Pivot, Width) = (Pivot.TopLeft, Full);
        Label words = new()
        {
            Name = "words", Text = text, Style = Lettering.Body.At(15).In(Palette.Paper), ReadsMarks = false, Wraps = true,
            Fit = TextFit.Grow,
            Width = Full - Sign, Pivot = Pivot.TopLeft, Position = new Vector2(Sign, 0),
        };
        Children.Add(new Sprite
        {
            SpriteName = "icon." + icon, Width = 20, Height = 20, Position = new Vector2(10, -11),
            Color = isOurs switch { true => Palette.Player.Lighter(0.3f), false => Palette.Enemy.Lighter(0.3f), _ => Palette.Brass },
        });
        Children.Add(words);
        Height = words.Height;
    }
}
