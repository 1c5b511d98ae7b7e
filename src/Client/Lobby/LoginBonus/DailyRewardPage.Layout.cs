using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.LoginBonus;

public sealed partial class DailyRewardPage
{
    /// <summary>The unit beside the calendar: the cook.</summary>
    private const int Cook = 2036;
    private const int PerWeek = 7;
    private const float CellWidth = 118, CellHeight = 100, Middle = 146;

    private Ribbon dayRibbon = null!;
    private Portraits host = null!;
    private Grid TheGrid = null!;
    private Widget bonusPlace = null!;
    private Label emptyLabel = null!;

    protected override Panel BuildWindow() => new LacquerPanel
    {
        Name = "calendar", Width = 1190, Height = 640, Position = new Vector2(0, -8),
        Children =
        {
            (host = new Portraits
            {
                Name = "cook", Width = 470, Height = 587, Position = new Vector2(-424, -26), SpeechPlace = new Vector2(568, 278),
                SpeechWidth = 640,
            }),
            (dayRibbon = new Ribbon { Name = "day", IsGold = true, Height = 46, Position = new Vector2(Middle, 318) }),
            (TheGrid = new Grid
            {
                Name = "days", CellWidth = CellWidth, CellHeight = CellHeight, PerLine = PerWeek,
                Position = new Vector2(Middle - 3 * CellWidth, 166),
            }),
            (emptyLabel = new Label
            {
                Caption = "DailyReward_empty", Style = Lettering.Strong.In(Palette.Mist), Position = new Vector2(Middle, 40),
            }),
            (bonusPlace = new Widget { Name = "bonus", Position = new Vector2(Middle - 3 * CellWidth, -258) }),
            new Label
            {
                Name = "bonus text", Caption = "DailyReward_after", Style = Lettering.Strong.In(Palette.Mist), Width = 330, Height = 60,
                Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(Middle - 2.4f * CellWidth, -258),
            },
            new GoldButton
            {
                Name = "ok", Caption = "DailyReward_thanks", Width = 260, Height = 68, Position = new Vector2(Middle + 284, -258),
                Clicked = Close,
            },
        },
    };

    private void Greet(int counter)
    {
        dayRibbon.Text = Caption.Get("DailyRewardTitle", $"{counter}");
        host.SetupPortraits(Cook);
        host.SetupCharacterGossip(Caption.Get($"DailyReward_greeting_{counter % 5}"));
    }

    private RewardCard GenCard(bool isBonus)
    {
        RewardCard card = new();
        (isBonus ? bonusPlace.Children : TheGrid.Children).Add(card);
        return card;
    }
}
