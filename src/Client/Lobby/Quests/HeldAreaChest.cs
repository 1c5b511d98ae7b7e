namespace Vellmarch.Client.Lobby.Quests;

/// <summary>The chest of an area whose stages are held by several teams: its progress and its key. Its position is its right end.</summary>
public sealed class HeldAreaChest : Widget
{
    /// <summary>The room that it takes, from its right end on.</summary>
    public const float Room = TextRight + TextWidth + 14;

    private const float TextRight = 68, TextWidth = 330;

    private readonly GoodsIcon chest;
    private readonly Label count, about;
    private readonly GoldButton open;
    private QuestGroupObject? area;

    public HeldAreaChest()
    {
        Size = Vector2.Zero;
        Children.Add(chest = new GoodsIcon { Name = "chest", Width = 58, Height = 58, Position = new Vector2(-29, 0) });
        Children.Add(count = new Label
        {
            Name = "held", Style = Lettering.Strong, Pivot = Pivot.Right, Position = new Vector2(-TextRight, 11),
        });
        Children.Add(about = new Label
        {
            Name = "about the chest", Style = Lettering.Small, Width = TextWidth, Pivot = Pivot.Right,
            Position = new Vector2(-TextRight, -12),
        });
        Children.Add(open = new GoldButton
        {
            Name = "open the chest", Caption = "Held_open", Width = 212, Height = 50, Position = new Vector2(-174, 0), Clicked = Collect,
        });
    }

    /// <summary>Called when the chest has been opened.</summary>
    public Action? Opened { get; set; }

    public void Show(QuestGroupObject one)
    {
        area = one;
        bool isTaken = ClientData.instance.userData?.suppressRewards?.Contains(one.groupId) == true;
        (int held, int all) = ClientData.instance.userData is { } account ? QuestAccess.ProgressOf(one, account) : default;
        bool isReady = !isTaken && held == all;
        chest.Setup(Goods.Item(one.suppressChestID), pendant: null);
        chest.Brightness = isTaken ? 0.55f : 1;
        count.Text = Caption.Get("Held_count", $"{held}", $"{all}");
        about.Text = Caption.Get(isTaken ? "Held_taken" : "Held_how");
        count.SetShown(!isTaken && !isReady);
        about.SetShown(!isReady);
        open.SetShown(isReady);
    }

    /// <summary>Opens the chest. Its goods are sent as gifts, and the teams return.</summary>
    private void Collect()
    {
        if (area is not { } one)
            return;
        CoroutineHub.GetInstance().StartRoutine(HeldAreaReward.Fetch(one.groupId, isAwaited: true, () =>
        {
            Opened?.Invoke();
            AcquirePanel.Open(
                [Caption.Get("CompleteSuppressRewardCaption"), Caption.Get("suppress_AutoRemoveSuppressedTeam")],
                [.. (ClientData.GetRewardInfo(one.suppressRewardsID)?.content ?? [])
                    .Select(static drop => new CommonlyObject(drop.Goods))]);
        }));
    }
}
