using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Tells at a tab of the quests that stages behind it take less oil these days.</summary>
public sealed class ActivityHintStageAp : Label
{
    public ActivityHintStageAp(QuestCategory category)
    {
        (Name, Caption, Style) = ("sale", "ActivityHint_stageApMul_questTab", Lettering.Label.In(Palette.Gleam).Outlined());
        Parts.Add(new Follows(Topic.Activities, () => Alpha = ClientData.Shops.HasActivity(ShopLists.StageCostActivity, category) ? 1 : 0));
    }
}
