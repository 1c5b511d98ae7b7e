using System.Globalization;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.People;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's dungeon, with a boss that all members fight one after the other.</summary>
public sealed partial class KnightDungeonPage : UIFramePage
{
    private const float BossTurn = 135, BossSize = 1.5f;

    public override string URL => "/knightdungeonpage/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_activity";

    /// <param name="until">The time until it closes, as text.</param>
    /// <param name="busyFor">The time that the member who is inside has left; zero while it is free.</param>
    public void Setup(GuildDungeonDesignData row, GuildDungeonData state, string until, TimeSpan busyFor)
    {
        nameLabel.Text = Caption.GetQuestName(row.PVE_stage_id, row.PVE_quest_id);
        if (QuestObject.GetQuestObject(row.PVE_stage_id, row.PVE_quest_id) is { } quest)
            bigPic.Show(
                QuestMapPreview.PlanOf(quest),
                new LandFigure(row.Boss_id, (quest.width - 1) / 2f, (quest.height - 1) / 2f, BossTurn, BossSize));
        boss.ShowGoods("unit", row.Boss_id);
        progressSlider.Value = state.hp / (float)Math.Max(1, row.Boss_hp);
        progressSlider.Text = $"{Caption.GetUnitName(row.Boss_id)}   {Written(state.hp)} / {Written(row.Boss_hp)}";
        bool isFree = busyFor <= TimeSpan.Zero;
        (inside.Icon, inside.Text) = isFree ? ("DoorOpen", Caption.Get("Cellar_free"))
            : ("DoorClosedLock", Caption.Get("Cellar_inside", Counted((int)busyFor.TotalSeconds)));
        int tries = ClientData.instance.userData?.DP ?? 0;
        (DPLabel.Value, DPLabel.IsShort) = ($"{tries} / {ClientData.GetConstValue(ConstDesignTable.ConstID.PVEDailyLimit)}", tries == 0);
        (ActivityTimeLabel.Value, rewardLable.Value) = (until, ClientData.instance.GetAnyName(row.type_speed ?? "", row.item_speed));
        // Only officers can open the dungeon again.
        bool mayOpen = ClientData.instance.userData?.guildJob != "member";
        enter.Caption = state.available ? "Cellar_enter" : mayOpen ? "Cellar_reopen" : "Cellar_wait";
        enter.Enabled = state.available ? isFree && tries > 0 : mayOpen;
    }

    /// <param name="hits">The players who damaged the boss, the highest damage first.</param>
    public void ShowLists(IReadOnlyList<RankedPlayer> hits, IReadOnlyList<BootyEntry> booties, IReadOnlyList<BootyLog> given) =>
        (damage.Records, booty.Records, log.Records) = (hits, booties, given);

    public void OpenView(int view)
    {
        views.Current = view;
        damage.SetShown(view == 0);
        booty.SetShown(view == 1);
        bootyHint.SetShown(view == 1);
        log.SetShown(view == 2);
    }

    private static void FillLog(UIKnightRecObj row, BootyLog one) => row.Setup(
        one.name ?? "", $"{ClientData.instance.GetAnyName(one.type ?? "", one.item)} x{Written(one.itemCount)}",
        ClientData.ServerTimeToLocalTime(one.time).ToString("MMM d, HH:mm", CultureInfo.InvariantCulture));
}
