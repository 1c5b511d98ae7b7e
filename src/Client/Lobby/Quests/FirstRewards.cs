namespace Vellmarch.Client.Lobby.Quests;

/// <summary>
/// The rewards for the first victory on a stage, or the chest of an area to hold. They turn pale once they were won.
/// </summary>
public sealed class FirstRewards : Widget
{
    private const int Most = 5, UsualMost = 4;

    private const float Gap = 8, NarrowGap = 3;

    private readonly float size;

    private readonly GoodsIcon[] icons = new GoodsIcon[Most];
    private readonly Label hint;

    /// <param name="size">The size of a picture.</param>
    /// <param name="hint">The label that explains the rewards; the page places it.</param>
    public FirstRewards(float size, Label hint)
    {
        (Size, this.size) = (Vector2.Zero, size);
        Children.Add(this.hint = hint);
        for (int i = 0; i < Most; i++)
            Children.Add(icons[i] = new GoodsIcon { Name = $"reward {i}" });
    }

    public void Show(int area, QuestObject? stage, int difficulty)
    {
        if (QuestGroupObject.GetQuestObjByID(area) is { isSuppress: true } held)
            Show(held.suppressRewardsID, ClientData.instance.userData?.suppressRewards?.Contains(area) == true, "Held_chest");
        else
            Show(stage?.firstRewards is { } all && difficulty < all.Length ? all[difficulty] : -1, stage is not null
                && ClientData.instance.userData?.QuestPassed(area, stage.id, difficulty) == true, "Quests_first");
    }

    private void Show(int reward, bool isTaken, string caption)
    {
        RewardInfo? rewards = ClientData.GetRewardInfo(reward);
        // The pictures of a long row are smaller, so that it takes no more room than a usual one.
        int count = rewards?.content?.Length ?? 0;
        (float step, float gap) = count <= UsualMost ? (size + Gap, Gap) : ((size + Gap) * UsualMost / count, NarrowGap);
        for (int i = 0; i < Most; i++)
        {
            DropItem? drop = rewards?.content?.ElementAtOrDefault(i);
            icons[i].SetShown(drop is not null);
            (icons[i].Size, icons[i].Position) = (new Vector2(step - gap), new Vector2((i + 0.5f) * step - gap / 2, 0));
            icons[i].Brightness = isTaken ? 0.55f : 1;
            if (drop is not null)
                icons[i].Setup(new CommonlyObject(drop.type ?? "", drop.value, drop.amount));
        }
        hint.Text = Caption.Get(isTaken ? "Quests_firstTaken" : caption);
        hint.SetShown(rewards is not null);
    }
}
