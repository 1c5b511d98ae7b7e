using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Single fights for a legion: missions, or drills against other players' legions.</summary>
public sealed class LegionMissionPanel : LacquerPanel
{
    private const float Inside = LegionPanel.SheetWidth - 60, HeadHeight = 66, Rim = 20;

    private readonly Label statusLabel, timeLabel;
    private readonly RecordList<LegionMissionDataObject, LegionMissionCard> cards;
    private readonly LegionMissionType missionType;

    /// <param name="type">The kind of fights.</param>
    public LegionMissionPanel(LegionMissionType type)
    {
        missionType = type;
        (Width, Position, Touchable) = (LegionPanel.SheetWidth, new Vector2(LegionPanel.SheetMiddle, 0), true);
        Parts.Add(LegionPanel.Frame.Fill());
        Parts.Add(new Follows(Topic.Legions, RefreshStatus));
        Children.Add(LegionPanel.Frame.AtTop(
            new Label
            {
                Name = "title", Caption = IsDrill ? "Legion_Drill" : "Legion_Mission", Style = Lettering.PageTitle.At(28),
                Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 272),
            },
            statusLabel = new Label { Name = "status", Style = Lettering.Strong.In(Palette.Paper), Position = new Vector2(0, 272) },
            timeLabel = new IconLabel
            {
                Name = "time", Icon = "TimerSand", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right,
                Position = new Vector2(Inside / 2, 272),
            }));
        Children.Add(cards = new(new(Inside, 128), MakeCard, static (card, mission) => card.Setup(mission))
        {
            Name = "fights", Width = Inside + 18, Ground = Palette.Petrol, Position = new Vector2(9, 0),
            Parts = { LegionPanel.Frame.Fill(HeadHeight, Rim) },
        });
    }

    private bool IsDrill => missionType == LegionMissionType.Drill;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        timeLabel.Hide();
        StartRoutine("list", GetLegionMissionData());
    }

    private IEnumerator GetLegionMissionData()
    {
        cards.Empty.Caption = "Legion_looking";
        Reply<GetLegionListResult> reply = new();
        yield return Server.Do(new GetLegionList { legionType = missionType }, reply);
        cards.Empty.Caption = "Legion_noFights";
        if (reply.Value?.legionList is not { } missions)
            yield break;
        cards.Records = missions.FindAll(mission => mission.type == missionType);
        while (cards.Records.FirstOrDefault(static mission => mission.time is not null)?.time is { } period)
        {
            TimeSpan left = period.GetEndTime() - ClientData.ServerClock.Now;
            timeLabel.Show();
            timeLabel.Text = left > TimeSpan.Zero ? $"{Caption.Get("PurchaseTimeTitleLabel")} {MiscUtilities.FormatTimeSpanStr(left)}"
                : Caption.Get("ActivityTermination");
            yield return Wait.RealSeconds(1);
        }
    }

    private void RefreshStatus()
    {
        if (!IsDrill)
            return;
        int won = ClientData.Legion.legionStatus?.todayDrillWin ?? 0, most = ClientData.GetConstValue(ConstID.DrillDailyRewardAmount);
        statusLabel.Text =
            Caption.Get("Legion_Drill_DailyCount", $"{won}", $"{most}") + (won < most ? "" : Caption.Get("Legion_Drill_noMore"));
    }

    private LegionMissionCard MakeCard()
    {
        LegionMissionCard card = new(Inside);
        card.Fight = () => StartMission(cards.RecordOf(card));
        return card;
    }

    /// <summary>Lets the player choose a legion for a fight. Without enough points it offers to restore some first.</summary>
    private void StartMission(LegionMissionDataObject mission)
    {
        if (ClientData.Legion.legionStatus?.legionPoint < LegionOrders.PointsOfMarch)
            LegionPointItemPanel.Open(LegionOrders.PointsOfMarch);
        else
            SelectLegionTeamPanel.Open(new LegionChoice(
                "Legion_SelectLegionHint", ClientData.instance.userData?.corpsOfLegion ?? [], legions => Go(mission, legions[0]))
            {
                Stage = QuestObject.GetQuestObject(mission.questID, mission.areaID),
            });
    }

    private void Go(LegionMissionDataObject mission, int legion) =>
        CoroutineHub.GetInstance().StartOnce(nameof(Marches), GoOrLookAgain(mission, legion));

    /// <summary>Goes into a fight. After a refusal it may be gone, so the list is fetched anew.</summary>
    private IEnumerator GoOrLookAgain(LegionMissionDataObject mission, int legion)
    {
        LegionStage stage = new(mission.type, legion, mission.id, mission.enemyAvatarData?.UID);
        yield return Marches.Go(stage, mission.areaID, mission.questID, IsDrill ? LegionPanel.DrillTab : LegionPanel.MissionTab);
        if (this.IsShown())
            StartRoutine("list", GetLegionMissionData());
    }
}
