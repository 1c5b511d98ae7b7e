namespace Vellmarch.Client.Lobby.Quests;

/// <summary>
/// The rewards for the first victory on a stage, wrapped until they were won, or the chest of an area to hold. What the player already has
/// is pale.
/// </summary>
public sealed class FirstRewards : Widget
{
    private const int Most = 7, UsualMost = 4;

    private const float Gap = 8, NarrowGap = 3;

    private readonly float size;

    private readonly GoodsIcon[] icons = new GoodsIcon[Most];
    private readonly GoodsFrame parcel;
    private readonly Label hint;

    /// <param name="size">The size of a picture.</param>
    /// <param name="hint">The label that explains the rewards; the page places it.</param>
    public FirstRewards(float size, Label hint)
    {
        (Size, this.size) = (Vector2.Zero, size);
        Children.Add(this.hint = hint);
        Children.Add(parcel = new GoodsFrame
        {
            Name = "parcel", Icon = "Gift", Width = size, Height = size, Position = new Vector2((size + Gap) / 2, 0),
            Parts = { new Explains(static () => new GoodsDetails(Caption.Get("Quests_first"), "", Caption.Get("Quests_first_info"))) },
        });
        for (int i = 0; i < Most; i++)
            Children.Add(icons[i] = new GoodsIcon { Name = $"reward {i}" });
    }

    public void Show(int area, QuestObject? stage, int difficulty)
    {
        UserDataObject account = ClientData.instance.userData ?? new UserDataObject();
        if (QuestGroupObject.GetQuestObjByID(area) is { isSuppress: true } held)
        {
            Show(held.suppressRewardsID, isWrapped: false, account.suppressRewards?.Contains(area) == true, "Held_chest");
            return;
        }
        bool isWon = stage is not null && account.QuestPassed(area, stage.id, difficulty);
        Show(stage?.firstRewards is { } all && difficulty < all.Length ? all[difficulty] : -1, isWrapped: !isWon, isWon, "Quests_first");
    }

    private void Show(int reward, bool isWrapped, bool isTaken, string caption)
    {
        RewardInfo? rewards = ClientData.GetRewardInfo(reward);
        parcel.SetShown(isWrapped && rewards is not null);
        // The pictures of a long row are smaller, so that it takes no more room than a usual one.
        int count = isWrapped ? 0 : rewards?.content?.Length ?? 0;
        (float step, float gap) = count <= UsualMost ? (size + Gap, Gap) : ((size + Gap) * UsualMost / count, NarrowGap);
        for (int i = 0; i < Most; i++)
        {
            DropItem? drop = i < count ? rewards!.content![i] : null;
            icons[i].SetShown(drop is not null);
            (icons[i].Size, icons[i].Position) = (new Vector2(step - gap), new Vector2((i + 0.5f) * step - gap / 2, 0));
            icons[i].Brightness = isTaken ? 0.55f : 1;
            if (drop is not null)
                icons[i].Setup(drop.Goods);
        }
        hint.Text = Caption.Get(isTaken ? "Quests_firstTaken" : caption);
        hint.SetShown(rewards is not null);
    }
}
