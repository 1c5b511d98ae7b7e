namespace Vellmarch.Client.Lobby.Quests;

/// <summary>A label on a tab of the quests: the player can enter stages there that cost fewer action points at the moment.</summary>
public sealed class ActivityHintStageAp : Label
{
    public ActivityHintStageAp(QuestCategory category)
    {
        (Name, Caption, Style) = ("sale", "ActivityHint_stageApMul_questTab", Lettering.Label.In(Palette.Gleam).Outlined());
        Parts.Add(new Follows(Topic.Activities | Topic.Account, () => Alpha = ClientData.instance.userData is { } account
            && QuestAccess.OnSale(account).Exists(area => QuestAccess.TabOf(area) == (int)category) ? 1 : 0));
    }
}
