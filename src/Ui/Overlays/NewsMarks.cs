namespace Vellmarch.Ui.Overlays;

/// <summary>The dots on buttons that lead to something new.</summary>
public static class NewsMarks
{
    private const float Size = 20;

    extension(Widget button)
    {
        /// <summary>Adds a dot that is visible while one of some flags of the player is not set.</summary>
        /// <param name="place">The place of the dot on the button.</param>
        public Sprite MarkNews(Vector2 place, params string[] flags)
        {
            Sprite news = new() { Name = "news", SpriteName = "badge.count", Width = Size, Height = Size, Position = place };
            button.Children.Add(news);
            button.Parts.Add(new HintChecker { Keys = flags, target = news.Object });
            return news;
        }
    }
}
