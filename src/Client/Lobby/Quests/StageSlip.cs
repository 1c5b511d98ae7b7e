namespace Vellmarch.Client.Lobby.Quests;

/// <summary>An entry for a stage: its price, what is left of it today, and a star for each of its difficulties.</summary>
public class StageSlip : Slip
{
    private const float Margin = 18, TitlePlace = 64, Gap = 16, BookPlace = 108, PricePlace = 150;

    /// <summary>The part of the room that a long note may take from the name.</summary>
    private const float NoteShare = 0.55f;

    private readonly Label number, title, note;
    private readonly PriceTag price;
    private readonly Stars stars;
    private readonly Ribbon unbeaten;

    public StageSlip(float width)
    {
        (Width, Height) = (width, 36);
        float right = width / 2 - Margin;
        Children.Add(number = new Label
        {
            Name = "number", Style = Lettering.Number.In(Palette.Rust), Pivot = Pivot.Left, Position = new Vector2(-right, 0),
        });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
            Position = new Vector2(TitlePlace - right, 0),
        });
        Children.Add(note = new Label { Name = "note", Style = Lettering.Label, Pivot = Pivot.Right });
        Children.Add(price = new PriceTag
        {
            Name = "stage price", Style = Lettering.Number.At(17), Height = 22, Pivot = Pivot.Right,
            Position = new Vector2(right - PricePlace, 0),
        });
        Children.Add(TellAgain = new RoundButton
        {
            Name = "tell again", Icon = "BookOpenPageVariant", Enamel = Enamel.Paper, Diameter = 32,
            Position = new Vector2(right - BookPlace, 0),
        });
        // Takes the place of that key, since a stage that was never won has no story to replay.
        Children.Add(unbeaten = new Ribbon
        {
            Name = "new", Caption = "Reward_new", IsGold = true, Height = 22, Position = TellAgain.Position,
        });
        Children.Add(stars = new ClearedStars { Name = "stars", Pivot = Pivot.Right, StarSize = 24, Position = new Vector2(right, 0) });
    }

    /// <summary>Replays the story of the stage.</summary>
    public RoundButton TellAgain { get; }

    /// <param name="about">The team that holds it, or how often it can still be played.</param>
    /// <param name="cost">The action points that it costs now.</param>
    /// <param name="usual">The action points that it costs without a sale.</param>
    /// <param name="cleared">For each difficulty, whether it was won.</param>
    /// <param name="isHeld">Whether a team holds it, which leaves nothing new to win.</param>
    public void Show(string number, string name, string about, int cost, int usual, IReadOnlyList<bool> cleared, bool isHeld = false)
    {
        (this.number.Text, title.Text, note.Text) = (number, name, about);
        price.ShowActionPoints(cost, usual);
        price.SetShown(!isHeld);
        ShareRoom();
        stars.Places = cleared;
        unbeaten.SetShown(!cleared.Contains(true) && !isHeld);
    }

    /// <summary>Letters change their size with the window.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        ShareRoom();
    }

    /// <summary>Gives the name what the note leaves.</summary>
    private void ShareRoom()
    {
        note.Position = price.Position - new Vector2(price.Object.Active ? price.Width + Gap : 0, 0);
        note.Width = (note.Position.X - title.Position.X) * NoteShare;
        title.Width = note.Position.X - note.TextSize.X - Gap - title.Position.X;
    }

    /// <summary>Tell what they count. A press on them is one on the entry.</summary>
    private sealed class ClearedStars : Stars, IClicked
    {
        public ClearedStars()
        {
            Touchable = true;
            Parts.Add(new Explains(static () => new GoodsDetails(Caption.Get("Quests_stars"), "", Caption.Get("Difficulty_info"))));
        }

        void IClicked.OnClick() => Pointer.Click(Parent!);
    }
}
