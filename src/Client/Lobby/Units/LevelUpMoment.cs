namespace Vellmarch.Client.Lobby.Units;

/// <summary>An animation over the portrait when a unit has reached a new level.</summary>
public sealed class LevelUpMoment : Widget
{
    private const float Stay = 1.4f, Away = 0.35f, Wide = 460;

    private readonly Flare flare;
    private readonly Widget words;
    private readonly Label level;

    public LevelUpMoment()
    {
        (Width, Height) = (Wide, 120);
        Children.Add(flare = new Flare { Name = "flare" });
        Children.Add(words = new Widget
        {
            Name = "words", Size = Vector2.Zero,
            Children =
            {
                new Ribbon { Caption = "Growth_reached", IsGold = true, Width = 400, Height = 54 },
                (level = new Label { Name = "level", Style = Lettering.PageTitle.At(104).Outlined(3), Position = new Vector2(0, 82) }),
            },
        });
        Object.Active = false;
    }

    /// <summary>Plays the animation: a flash, then the number, then both fade. It does not block the other keys.</summary>
    public void Celebrate(int reached)
    {
        level.Text = $"{reached}";
        this.Show();
        Alpha = 1;
        flare.Play(Palette.Gleam);
        words.PopIn(0.4f, from: 1.5f);
        Tween.After(this, "leave", Stay, () => this.FadeTo(0, Away));
        Tween.After(this, "gone", Stay + Away, () => this.Hide());
    }
}
