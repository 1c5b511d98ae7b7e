namespace Vellmarch.Client.Lobby.Quests;

/// <summary>A label on a tab of the quests: some of its stages cost fewer action points at the moment.</summary>
public sealed class ActivityHintStageAp : Label
{
    public ActivityHintStageAp(QuestCategory category)
    {
        (Name, Caption, Style) = ("sale", "ActivityHint_stageApMul_questTab", Lettering.Label.In(Palette.Gleam).Outlined());
        Parts.Add(new Follows(Topic.Activities, () => Alpha = ClientData.Shops.HasActivity(ShopLists.StageCostActivity, category) ? 1 : 0));
    }
}
