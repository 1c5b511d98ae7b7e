namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Single fights for a legion: missions, or drills against other players' legions.</summary>
public sealed class LegionMissionPanel : LacquerPanel
{
    private const float Inside = LegionPanel.SheetWidth - 60, HeadHeight = 66, Rim = 20;

    private readonly Label titleLabel, statusLabel, timeLabel;
    private readonly RecordList<LegionMissionDataObject, LegionMissionCard> cards;

    public LegionMissionPanel()
    {
        (Width, Position, Touchable) = (LegionPanel.SheetWidth, new Vector2(LegionPanel.SheetMiddle, 0), true);
        Parts.Add(LegionPanel.Frame.Fill());
        Children.Add(LegionPanel.Frame.AtTop(
            titleLabel = new Label
            {
                Name = "title", Style = Lettering.PageTitle.At(28), Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 272),
            },
            statusLabel = new Label { Name = "status", Style = Lettering.Strong.In(Palette.Mist), Position = new Vector2(0, 272) },
            timeLabel = new IconLabel
            {
                Name = "time", Icon = "TimerSand", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right,
                Position = new Vector2(Inside / 2, 272),
            }));
        Children.Add(cards = new(
            new(Inside, 128), static () => new LegionMissionCard(Inside), static (card, mission) => card.Setup(mission))
        {
            Name = "fights", Width = Inside + 18, Ground = Palette.Petrol, Position = new Vector2(9, 0),
            Parts = { LegionPanel.Frame.Fill(HeadHeight, Rim) }, Empty = { Caption = "Legion_noFights" },
        });
    }

    /// <param name="status">The number of fights today; "" where there is no limit.</param>
    /// <param name="time">The time until they close; "" for those that are always open.</param>
    public void Show(string title, string status, string time, IReadOnlyList<LegionMissionDataObject> missions)
    {
        (titleLabel.Text, statusLabel.Text, timeLabel.Text) = (title, status, time);
        timeLabel.SetShown(time != "");
        cards.Records = missions;
    }
}
