using Vellmarch.Client.Lobby.Arena;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Today's opponents in the arena, in the yard. A press on one leads into a bout that costs nothing.</summary>
public sealed class PVPSelectorPanel : YardWindow
{
    private const float Inside = ArenaPvPObject.RowWidth;

    private RecordList<Opponent, ArenaPvPObject> opponents = null!;
    private Label points = null!;

    public override string URL => "/pvpselectorpanel/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine("opponents", OpenPVPList());
    }

    public override void CatchUp() => StartRoutine("opponents", OpenPVPList());

    protected override Panel BuildWindow()
    {
        Panel window = MakeWindow(
            "arena", "Place_arena", Inside, 640,
            opponents = new(
                new(Inside, ArenaPvPObject.RowHeight + 6, PerLine: 1), MakeRow,
                static (row, one) => row.Setup(one, isChosen: false, Opponent.LevelOf(TeamKind.Quests)))
            {
                Name = "opponents", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                Parts = { Fill() }, EmptyIcon = "SwordCross",
            });
        Head.Children.Add(points = new Label
        {
            Name = "points", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right, Position = new Vector2(Inside / 2 - 66, 0),
        });
        return window;
    }

    private ArenaPvPObject MakeRow()
    {
        ArenaPvPObject row = new();
        row.Clicked = () => Challenge(opponents.RecordOf(row).Player);
        return row;
    }

    private static void Challenge(PlayerInfo opponent) => Message.Ask(
        Caption.Get("AskEnterArena_Title"), Caption.Get("StartQuestYesOrNo", opponent.Name),
        () => CoroutineHub.GetInstance().StartOnce(nameof(SparringStage), SparringStage.Begin(opponent.UID, LobbyMode.Address)));

    private IEnumerator OpenPVPList()
    {
        (opponents.Records, opponents.Empty.Caption, points.Text) = ([], null, "");
        Reply<ArenaDataAndListRes> reply = new();
        yield return Server.Ask(new GetArenaDataAndList(), reply);
        if (!ClientData.Arena.Take(reply.Value))
        {
            opponents.Empty.Caption = "WARNING_ARENA_NOT_OPEN";
            yield break;
        }
        yield return ClientData.Arena.GetPvPList();
        yield return ClientData.Arena.GetPvPScore();
        if (ClientData.Arena.pvpScore is { } score)
            points.Text = Caption.Get("Yard_arenaPoints", Written(score.score), Written(score.oldScore));
        opponents.Empty.Caption = "WARNING_ARENA_LIST_IS_EMPTY";
        // The ranking gives the order, the arena the teams that wait today.
        opponents.Records = [.. (ClientData.Arena.PvPRankingDataList ?? []).Join(
            Opponent.Offered, static ranked => ranked.UID, static one => one.Player.UID, static (_, one) => one)];
    }
}
