using Vellmarch.Client.Lobby.Market;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>
/// An errand: free ones show their rewards, running ones the party and its progress, finished ones a gold button.
/// </summary>
public sealed class ExpeditionCard : Slip
{
    private const int MostGoods = 5, LongestOffer = 365;
    private const float ViewWidth = 168, ViewFrame = 4, GoodsSize = 52, GoodsStep = 58, GroupGap = 16, KeyWidth = 190,
        TextWidth = 424;

    private readonly PlaceView banner;
    private readonly float firstGoods, lastGoods;
    private readonly Label title, about, endTime, restTime, surely, withLuck;
    private readonly IconLabel partyNum, lvLowerBound, timeCost;
    private readonly GoodsIcon[] goods = new GoodsIcon[MostGoods];
    private readonly GlassBar way;
    private readonly EnamelButton go;

    /// <summary>Called when the player wants to send a party, or to collect the rewards of one that is back.</summary>
    public Action? Gone { get; set; }

    public ExpeditionCard(float width, float height)
    {
        (Width, Height) = (width, height);
        float left = -width / 2 + ViewWidth + 36, right = width / 2 - 20 - KeyWidth / 2;
        Children.Add(banner = new PlaceView
        {
            Name = "view", IsSmall = true, Width = ViewWidth, Height = height - 22,
            Position = new Vector2(ViewWidth / 2 + 14 - width / 2, 1),
            Children = { new Sprite { SpriteName = "frame", Width = ViewWidth + 2 * ViewFrame, Height = height - 22 + 2 * ViewFrame } },
        });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Heading.At(23), Width = TextWidth, Pivot = Pivot.Left, Position = new Vector2(left, 36),
        });
        Children.Add(about = new Label
        {
            Name = "about", Style = Lettering.Small with { LineHeight = 1.25f }, Width = TextWidth, Height = 44,
            Wraps = true, MaxLines = 2, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(left, 1),
        });
        Children.Add(partyNum = Fact("AccountGroup", left));
        Children.Add(lvLowerBound = Fact("ChevronDoubleUp", left + 62));
        Children.Add(timeCost = Fact("TimerSand", left + 152));
        Children.Add(endTime = new Label
        {
            Name = "ends", Style = Lettering.Small.In(Palette.Brick), Pivot = Pivot.Left, Position = new Vector2(left + 260, -34),
        });
        lastGoods = right - KeyWidth / 2 - 44;
        firstGoods = lastGoods - (MostGoods - 1) * GoodsStep - GroupGap;
        for (int i = 0; i < MostGoods; i++)
            goods[i] = new GoodsIcon { Width = GoodsSize, Height = GoodsSize };
        Children.Add(goods);
        Children.Add(surely = new Label
        {
            Name = "surely", Caption = "Journey_surely", Style = Lettering.Small, Pivot = Pivot.Left,
            Position = new Vector2(firstGoods - GoodsSize / 2, 30),
        });
        Children.Add(withLuck = new Label
        {
            Name = "with luck", Caption = "Journey_luck", Style = Lettering.Small, Pivot = Pivot.Right,
            Position = new Vector2(lastGoods + GoodsSize / 2, 30),
        });
        Children.Add(way = new GlassBar
        {
            Name = "way", Liquid = Liquid.Sky, Width = KeyWidth, Height = 14, Position = new Vector2(right, -14),
        });
        Children.Add(restTime = new Label { Name = "rest", Style = Lettering.Strong, Position = new Vector2(right, 12) });
        Children.Add(go = new EnamelButton
        {
            Name = "go", Clicked = () => Gone?.Invoke(), Width = KeyWidth, Height = 58, Position = new Vector2(right, 0),
        });
    }

    public void Show(Journey journey)
    {
        ExpeditionInfoObject row = journey.Row;
        (Name, go.Name) = ($"errand {row.ID}", $"send {row.ID}");
        (title.Text, about.Text) = (Caption.Get(row.name), Caption.Get($"ExpeditionInfo_{row.ID}"));
        (partyNum.Text, lvLowerBound.Text) = ($"{row.partyNumReq}", Caption.Get("Level_short", $"{row.levelLowerBound}"));
        timeCost.Text = MiscUtilities.FormatTimeSpanStr(TimeSpan.FromSeconds(row.expeditionTime));
        TimeSpan? offered = DateTimeTextConverter.TryParse(row.endTime, out DateTime end) ? end - ClientData.ServerNow : null;
        endTime.Text = offered is { TotalDays: < LongestOffer } left ? TimeLeft.Rounded(left) : "";
        banner.Address = row.bgUrl ?? "";
        if (journey.Status is { } status)
            ShowGoods([.. status.units.Select(static unit => Goods.Unit(unit))], lucky: 0);
        else
            ShowRewards(row);
        ShowTime(journey);
    }

    /// <summary>Shows the progress of the party.</summary>
    public void ShowTime(Journey journey)
    {
        bool isBack = journey.IsBack, isAway = !journey.IsFree && !isBack;
        bool isHome = isBack && !journey.CanBeCalledHome;
        IsChosen = isHome;
        restTime.SetShown(isAway);
        way.SetShown(isAway);
        go.SetShown(!isAway);
        restTime.Text = isAway ? Caption.Get("Journey_left", MiscUtilities.FormatTimeSpanStr(journey.Rest)) : "";
        way.Value = journey.Done;
        (go.Enamel, go.Invites) = (isHome ? Enamel.Gold : Enamel.Teal, isHome);
        go.Caption = journey.CanBeCalledHome ? "Journey_recall" : isBack ? "Journey_collect" : "Journey_prepare";
    }

    /// <summary>Shows the rewards that every success brings, and beside them those that need luck as well.</summary>
    private void ShowRewards(ExpeditionInfoObject row)
    {
        ILookup<bool, Goods> rewards = Enumerable.Range(0, row.rewardType?.Length ?? 0).ToLookup(row.IsCertain, row.RewardAt);
        ShowGoods([.. rewards[true], .. rewards[false]], rewards[false].Count());
    }

    /// <summary>Shows goods beside the button. They begin at the same place on each card.</summary>
    /// <param name="lucky">The number of goods at the end that need luck. They stand at the other edge, with headings above both.</param>
    private void ShowGoods(Goods[] shown, int lucky)
    {
        int sure = shown.Length - lucky;
        goods.Fill(shown, (icon, one, i) =>
        {
            icon.Setup(one);
            float place = i < sure ? firstGoods + i * GoodsStep : lastGoods - (shown.Length - 1 - i) * GoodsStep;
            icon.Position = new Vector2(place, lucky > 0 ? -10 : 0);
        });
        surely.SetShown(lucky > 0 && sure > 0);
        withLuck.SetShown(lucky > 0);
    }

    private static IconLabel Fact(string icon, float x) => new()
    {
        Icon = icon, Style = Lettering.Label, IconColor = Palette.Bronze, IconSize = 19, Pivot = Pivot.Left, Position = new Vector2(x, -34),
    };
}
