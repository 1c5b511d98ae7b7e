namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The head above the stages of an area in <see cref="QuestPanel"/>, in the yard. It leads back to the areas.</summary>
public sealed class QuestTitleInfo : Widget
{
    private readonly Label name;

    public QuestTitleInfo(float width)
    {
        (Width, Height) = (width, 44);
        Children.Add(new RoundButton
        {
            Name = "back to areas", Icon = "ArrowLeftBold", Diameter = 44, Position = new Vector2(22 - width / 2, 0), Clicked = () =>
                BackArea?.Invoke(),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.PageTitle.At(30), Width = width - 60, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(58 - width / 2, 0),
        });
    }

    public string Text
    {
        get => name.Text;
        set => name.Text = value;
    }

    public Action? BackArea { get; init; }
}
