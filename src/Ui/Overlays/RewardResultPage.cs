namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Lists the player's rewards. It is set up first and opened then; <see cref="UIFramePage.Back"/> is called when it closes.
/// </summary>
public sealed class RewardResultPage : LobbyPanel
{
    private GoodsSheet<RewardEntry, RewardResultCard> sheet = null!;

    public override string URL => "/rewardresultpage/";

    public void Setup(IReadOnlyList<RewardEntry> came, string title = "", string hint = "") =>
        sheet.Show(title != "" ? title : Caption.Get("RewardPage_title"), hint, came);

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        sheet.Arrive();
    }

    protected override Panel BuildWindow() =>
        sheet = new(static () => new RewardResultCard(), static (card, reward) => card.Show(reward), Close);
}

/// <summary>A reward, with a ribbon for new companions and a note for those that the player already has.</summary>
public sealed class RewardResultCard : CommonlyCard
{
    private readonly Ribbon ribbon;
    private readonly Label limit;

    public RewardResultCard()
    {
        Children.Add(ribbon = new Ribbon { Caption = "Reward_new", IsGold = true, Height = 22, Position = new Vector2(0, 66) });
        Children.Add(limit = new Label
        {
            Name = "limit", Style = Lettering.Strong.At(14).In(Palette.Gleam).Outlined(1.6f), Width = 108, Position = new Vector2(0, -8),
        });
    }

    public void Show(RewardEntry reward)
    {
        Setup(reward.Goods);
        ribbon.SetShown(reward.IsNew);
        limit.Text = reward.AboutLimit;
    }
}
