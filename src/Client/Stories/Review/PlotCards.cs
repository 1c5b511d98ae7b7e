namespace Vellmarch.Client.Stories.Review;

/// <summary>An entry of the review: its name at the left, its details at the right.</summary>
public abstract class PlotCard : Slip
{
    private readonly Label title, note;

    protected PlotCard(float width, float indent)
    {
        (Width, Height) = (width, 58);
        Children.Add([
            title = new Label
            {
                Name = "title", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
                Width = width - indent - 110, Position = new Vector2(indent - width / 2, 0),
            },
            note = new Label { Name = "note", Style = Lettering.Small, Pivot = Pivot.Right, Position = new Vector2(width / 2 - 16, 0) },
        ]);
    }

    public void Setup(string name, string about, bool isChosen = false) => (title.Text, note.Text, IsChosen) = (name, about, isChosen);
}

/// <summary>A place with its stories.</summary>
public sealed class PlotActivityCard(float width) : PlotCard(width, 18);

/// <summary>A story; a press plays it.</summary>
public sealed class PlotStoryCard : PlotCard
{
    public PlotStoryCard(float width) : base(width, 62) =>
        Children.Add(new Sprite
        {
            Name = "sign", SpriteName = "icon.PlayCircle", Width = 34, Height = 34, Color = Palette.Marigold,
            Position = new Vector2(32 - width / 2, 1),
        });
}
