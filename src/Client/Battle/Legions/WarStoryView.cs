using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>
/// The course of a legion battle: a pair of columns for the health after each exchange, with a sign where the player's commanders acted,
/// and the troops that decided it.
/// </summary>
public sealed class WarStoryView : Widget
{
    private const float LinesHeight = 52, Gap = 6, MostStep = 46, AboutRoom = 22, SignRoom = 18;

    private readonly WarStory story;

    /// <param name="story">What happened.</param>
    /// <param name="isDark">Whether the view is on dark ground.</param>
    public WarStoryView(WarStory story, float width, float height, bool isDark)
    {
        (this.story, Width, Height) = (story, width, height);
        Children.Add(new Label
        {
            Name = "about", Caption = "LegionStory_chart", Style = isDark ? Lettering.Small.In(Palette.Mist) : Lettering.Small,
            Pivot = Pivot.Right, Position = new Vector2(width / 2, (height - AboutRoom) / 2),
        });
        Children.Add(Line(story.Best, GameState.Turn.Player, "LegionStory_best", 14 - height / 2 + LinesHeight / 2, isDark));
        Children.Add(Line(story.Worst, GameState.Turn.Enemy, "LegionStory_worst", 14 - height / 2, isDark));
    }

    private IconLabel Line(WarStory.Deed? deed, GameState.Turn side, string caption, float y, bool isDark) => new()
    {
        Name = side == GameState.Turn.Player ? "our best" : "their best", Icon = side.Icon(), IconColor = side.Color(),
        Style = isDark ? Lettering.Strong.In(Palette.Paper) : Lettering.Strong, Pivot = Pivot.Left, Position = new Vector2(-Width / 2, y),
        Text = deed is { } most ? Caption.Get(caption, Caption.GetUnitName(most.Kind), Numbers.Written(most.Damage)) : "",
    };

    protected override void Paint(Pen pen)
    {
        Box room = Box.SkipBottom(LinesHeight + Gap).SkipTop(AboutRoom + SignRoom);
        int most = Math.Max(1, story.Health.Max(static one => Math.Max(one.Ours, one.Theirs)));
        float step = Math.Min(MostStep, room.Width / story.Health.Count), bar = step * 0.36f;
        pen.Fill(room.TakeBottom(2), Palette.Brass);
        for (int i = 0; i < story.Health.Count; i++)
        {
            float middle = room.Left + (i + 0.5f) * step;
            Column(middle - bar / 2 - 1, story.Health[i].Ours, GameState.Turn.Player.Color());
            Column(middle + bar / 2 + 1, story.Health[i].Theirs, GameState.Turn.Enemy.Color());
            if (story.Calls.Contains(i))
                pen.Icon("Bugle", new Vector2(middle, room.Top + SignRoom / 2), SignRoom, Palette.Marigold);
        }

        void Column(float x, int health, SkiaSharp.SKColor color)
        {
            float height = (room.Height - 2) * health / most;
            pen.Fill(new Box(x - bar / 2, room.Bottom + 2, bar, height), color);
        }
    }
}
