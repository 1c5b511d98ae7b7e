namespace Vellmarch.Client.Stories;

/// <summary>An answer that the player can give, with the number of the key that gives it.</summary>
public sealed class EventOptionCard : EnamelButton
{
    private readonly Label number;

    public EventOptionCard()
    {
        Enamel = Enamel.Paper;
        number = new Label { Name = "number", Style = Lettering.Number.In(Palette.Umber), Parent = Object };
    }

    public void Setup(int index, string text)
    {
        Name = $"answer {index + 1}";
        number.Text = index < 9 ? $"{index + 1}" : "";
        Text = text;
    }

    protected override void Arrange()
    {
        base.Arrange();
        Label.Width = Math.Max(1, Width - 110);
        number?.Position = new Vector2(32 - Width / 2, Cap.Center.Y);
    }
}
