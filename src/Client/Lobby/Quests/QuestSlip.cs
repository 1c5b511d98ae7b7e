namespace Vellmarch.Client.Lobby.Quests;

/// <summary>An entry of the quest lists. Closed ones are pale and have a lock.</summary>
public abstract class QuestSlip : Slip
{
    protected QuestSlip(float width, float height) =>
        (Width, Height, DisabledColor) = (width, height, new Color(0.93f, 0.9f, 0.85f));

    protected Label Title { get; } = new() { Name = "name", Align = new Vector2(0, 0.5f), Pivot = Pivot.Left };

    protected Sprite Lock { get; } = new() { SpriteName = "icon.Lock", Width = 20, Height = 20, Color = Palette.Umber };

    protected void Show(bool isOpen, bool isChosen)
    {
        (Enabled, IsChosen) = (isOpen, isChosen);
        Title.Style = Lettering.Subheading.In(isOpen ? Palette.Ink : Palette.Umber);
        Lock.SetShown(!isOpen);
    }
}

/// <summary>An entry for a stage, with a star for each of its difficulties.</summary>
public class StageSlip : QuestSlip
{
    private readonly Label number, note;
    private readonly Stars stars;
    private readonly Ribbon unbeaten;

    public StageSlip(float width) : base(width, 36)
    {
        float left = 18 - width / 2;
        (Title.Position, Lock.Position) = (new Vector2(left + 64, 0), new Vector2(-left - 12, 0));
        Children.Add(number = new Label
        {
            Name = "number", Style = Lettering.Number.In(Palette.Rust), Pivot = Pivot.Left, Position = new Vector2(left, 0),
        });
        Children.Add(Title);
        Children.Add(Lock);
        Children.Add(note = new Label
        {
            Name = "note", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(-left - 148, 0),
        });
        Children.Add(TellAgain = new RoundButton
        {
            Name = "tell again", Icon = "BookOpenPageVariant", Enamel = Enamel.Paper, Diameter = 32, Position = new Vector2(-left - 108, 0),
        });
        // Takes the place of that key, since a stage that was never won has no story to replay.
        Children.Add(unbeaten = new Ribbon
        {
            Name = "new", Caption = "Reward_new", IsGold = true, Height = 22, Position = TellAgain.Position,
        });
        Children.Add(stars = new Stars { Pivot = Pivot.Right, StarSize = 24, Position = new Vector2(-left, 0) });
    }

    /// <summary>Replays the story of the stage.</summary>
    public RoundButton TellAgain { get; }

    /// <param name="about">The team that holds it, or how often it can still be played.</param>
    /// <param name="isHeld">Whether a team holds it, which leaves nothing new to win.</param>
    public void Show(
        string number, string name, string about, bool isChosen, bool isOpen, int cleared, int difficulties, bool isHeld = false)
    {
        Show(isOpen, isChosen);
        note.Text = about;
        Title.Width = Width - 260 - note.Width;
        (this.number.Text, Title.Text) = (number, name);
        (stars.Lit, stars.Limit) = (cleared, difficulties);
        stars.SetShown(isOpen);
        unbeaten.SetShown(isOpen && cleared == 0 && !isHeld);
    }
}
