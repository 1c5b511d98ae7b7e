namespace Vellmarch.Client.Battle.Hud;

/// <summary>The words of a victory: a lit lamp over large golden letters, and below them what was won.</summary>
public sealed class VictoryTitle : Widget
{
    private const float Letters = 84, Comes = 0.35f, From = 1.5f, NoteLater = 0.3f;

    private readonly Flare flare;
    private readonly Sprite sign;
    private readonly Label title, note;

    public VictoryTitle()
    {
        Size = Vector2.Zero;
        Children.Add(flare = new Flare { Name = "light", Position = new Vector2(0, 30) });
        Children.Add(sign = new Sprite { Name = "lamp", SpriteName = "icon.OilLamp", Width = 92, Height = 92, Color = Palette.Gleam,
            Position = new Vector2(0, 92) });
        Children.Add(title = new Label
        {
            Name = "words", Caption = "Battle_won", Style = Lettering.PageTitle.At(Letters).Outlined(4),
        });
        Children.Add(note = new Label
        {
            Name = "what", Style = Lettering.Button.In(Palette.Paper).Outlined(2.4f), Position = new Vector2(0, -62),
        });
    }

    /// <summary>The room that the words take.</summary>
    public Box Taken => Box.At(ToInterface(new Vector2(0, 24)), 640, 220);

    /// <param name="what">The name of the stage, and how long it took.</param>
    public void Play(string what)
    {
        note.Text = what;
        this.Show();
        flare.Play(Palette.Marigold);
        foreach (Widget part in (Widget[])[sign, title])
        {
            (part.Alpha, part.Scale) = (0, From);
            part.FadeTo(1, Comes / 2);
            part.ScaleTo(1, Comes).With(Ease.OutBack);
        }
        note.Alpha = 0;
        note.FadeTo(1, Comes).With(Ease.OutCubic, NoteLater);
    }
}
