using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The list of all bells, with a card for each way to ring them, in the yard.</summary>
public sealed class LotteryPanel : GachaPanel
{
    private const float CardWidth = 356;

    private IReadOnlyList<Bell> bells = [];
    private RecordList<LotteryCard, GachaCard> lotteryCards = null!;
    private ListKeeper CharacterTexture = null!;

    public override string URL => "/lotterypanel/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        CharacterTexture.Hide();
        UpdateLotteryList();
    }

    public override void CatchUp() => UpdateLotteryList();

    protected override Panel BuildWindow()
    {
        Parts.Add(new Follows(Topic.Goods, ShowCards));
        Panel window = base.BuildWindow();
        Head.Children.Add(new BuyCapButton
        {
            Name = "companions", type = BuyCapButton.CapType.Unit, Position = new Vector2(Inside / 2 - 130, 0),
        });
        window.Children.Add(lotteryCards = new(new(CardWidth + 6, 104, PerLine: 2), MakeCard, static (cell, card) => card.ShowOn(cell))
        {
            Name = "cards", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0), Parts = { Fill() },
        });
        return window;
    }

    protected override Widget MakeGround() => MakeGround(out CharacterTexture);

    /// <summary>Fetches the bells, and lets their keeper slide in. After a failure the known ones stay.</summary>
    private void UpdateLotteryList() => StartRoutine("list", BellRinging.Fetch(all =>
    {
        if (all is null)
            return;
        bells = all;
        ShowCards();
        CharacterTexture.SlideIn(ListKeeper.Napkin);
    }));

    private void ShowCards() => lotteryCards.InPlace(() => lotteryCards.Records = [.. bells.SelectMany(LotteryCard.Of)]);

    private GachaCard MakeCard()
    {
        GachaCard cell = new(CardWidth) { Room = 46 };
        cell.Children.Add(new RoundButton
        {
            Name = "odds", Icon = "Magnify", Diameter = 44, Position = new Vector2(CardWidth / 2 - 32, -14),
            Clicked = () => UIFrameManager.GetOrAddPage<OddsPanel>()?.Show(lotteryCards.RecordOf(cell).Bell),
        });
        cell.Clicked = () =>
        {
            LotteryCard card = lotteryCards.RecordOf(cell);
            BellRinging.Ring(card.Bell, card.Times, UpdateLotteryList);
        };
        return cell;
    }
}
