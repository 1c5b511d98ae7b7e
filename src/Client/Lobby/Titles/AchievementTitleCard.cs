using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Titles;

/// <summary>An entry of the list of titles: medal and progress. Earned titles with an unclaimed reward are highlighted.</summary>
public sealed class AchievementTitleCard : Slip
{
    public const float CardWidth = 334, CardHeight = 76;
    private const float MedalSize = 54, TextLeft = 78 - CardWidth / 2, TextWidth = CardWidth - 92;

    private readonly Label name, note;
    private readonly GlassBar progress;
    private readonly Ribbon mark;
    private AchievementTitleStatusType state;

    public AchievementTitleCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Subheading.At(20).In(Palette.Ink), Width = TextWidth, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(TextLeft, 13),
        });
        Children.Add(progress = new GlassBar
        {
            Name = "progress", Liquid = Liquid.Gold, Width = 150, Height = 10, Pivot = Pivot.Left, Position = new Vector2(TextLeft, -16),
        });
        Children.Add(note = new Label { Name = "note", Style = Lettering.Small, Pivot = Pivot.Left });
        Children.Add(mark = new Ribbon { Name = "mark", Height = 24, Pivot = Pivot.Left, Position = new Vector2(TextLeft - 4, -15) });
    }

    public void Show(TitleInfo title, bool isChosen)
    {
        (Name, IsChosen, name.Text) = ($"title {title.Id}", isChosen, title.Title);
        Change(ref state, title.State);
        bool isUndone = title.State == AchievementTitleStatusType.Undone,
            isMarked = title.IsWorn || title.State == AchievementTitleStatusType.DoneButNotReceived;
        progress.SetShown(isUndone);
        (progress.Value, name.Color) = (title.Share, isUndone ? Palette.Umber : Palette.Ink);
        note.Text = !isUndone ? Caption.Get("Title_have")
            : title.Goals is [{ Needed: < 1000 } goal] ? $"{Math.Min(goal.Now, goal.Needed)} / {goal.Needed}"
            : $"{100 * title.Share:0}%";
        note.Position = new Vector2(isUndone ? TextLeft + 160 : TextLeft, -16);
        note.SetShown(!isMarked);
        mark.SetShown(isMarked);
        (mark.Caption, mark.IsGold) = title.IsWorn ? ("Title_worn", false) : ("Title_present", true);
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        Vector2 place = new(Box.Left + 40, Box.Center.Y + 1);
        (string token, string icon, Tint ink) = state switch
        {
            AchievementTitleStatusType.Undone => ("token.paper.cap", "LockOutline", Palette.Wheat.Darker(0.1f)),
            AchievementTitleStatusType.DoneButNotReceived => ("token.gold.cap", "Gift", Palette.Rust),
            _ => ("token.teal.cap", "Medal", Palette.Gleam),
        };
        pen.Sprite(token, Box.At(place, MedalSize, MedalSize));
        pen.Icon(icon, place, MedalSize * 0.56f, ink);
    }
}
