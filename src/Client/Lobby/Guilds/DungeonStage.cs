using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A battle in the guild's dungeon. The boss keeps its wounds, so it counts even if it is lost, given up or out of time.</summary>
/// <param name="zone">The zone of the dungeon.</param>
/// <param name="ends">The server's time at which the battle ends, in seconds.</param>
public sealed class DungeonStage(int zone, long ends = 0) : StageKind
{
    /// <summary>The address to which the player returns.</summary>
    public const string Cellar = KnightsTabPage.Address + "cellar";

    /// <summary>What the server has counted.</summary>
    private BattleEnd.Answer? counted;

    public int Zone => zone;

    public long Ends { get; set; } = ends;

    public override bool CountsDefeats => true;

    public override bool CanBeLost => false;

    public override string RetreatWords => "Cellar_retreat";

    public override float? TimeLeft => (float)(ClientData.ServerTimeToLocalTime(Ends) - ClientData.ServerNow).TotalSeconds;

    public override TeamKind Teams(StageVisit visit) => TeamKind.GuildDungeon;

    public override IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        int team = TeamKind.GuildDungeon.Read(ClientData.instance.userData!).Current;
        Reply<EnterGuildDungeon.Answer> reply = new();
        yield return KnightGuildDungeon.Do(new EnterGuildDungeon { id = zone, team = TeamKind.GuildDungeon.KeyOf(team) }, reply);
        if (reply.Value is { } way && AccountDocument.TakeStages(way.masterData))
            ready(visit with { Kind = new DungeonStage(zone, way.endTime) });
        else
            ClientData.Guild.Dungeon.Clear();
    }

    /// <summary>The battle time begins now, whatever the loading took.</summary>
    public override IEnumerator OnEntered()
    {
        Reply<UpdatePlayerEndTime.Answer> reply = new();
        yield return Server.AskQuietly(new UpdatePlayerEndTime(), reply);
        Ends = reply.Value?.endTime ?? Ends;
        ClientData.Guild.Dungeon.Clear();
    }

    public override IEnumerator Report(BattleResult told, Reply<string> reply)
    {
        // The answer to the first report may have come before the second one was lost.
        if (counted is not null)
        {
            yield return base.Report(told, reply);
            yield break;
        }
        Reply<BattleEnd.Answer> end = new();
        yield return Server.Insist(new BattleEnd { hpList = told.hpList ?? [], btLog = told.orders ?? "" }, end);
        // The server replays the battle from the open stage, which the second report closes.
        if (end.Ending is Ending.Good or Ending.Refused)
            yield return base.Report(told, reply);
        if (end.IsGood)
            counted = end.Value;
        else
            reply.FailLike(end, end.Refusal is { } refusal ? KnightGuildDungeon.Explain(refusal) : null);
        ClientData.Guild.Dungeon.Clear();
    }

    public override void ShowResult(SceneController stage, BattleGains gains) =>
        stage.Ending.Show(new UIBattleResult(gains) { Home = () => stage.Ending.GoOnTo(Cellar), HomeCaption = "Cellar_back" });

    public override void AfterDefeat(SceneController stage) => stage.Ending.Retreat();

    public override void AfterReport(SceneController stage)
    {
        if (counted is null || ClientData.Tables.guildDungeonDesignTable?.GetGuildDungeonDesignData(zone) is not { } row)
        {
            StageMode.GoBaseScene();
            return;
        }
        stage.Clear(isClear: true);
        CellarResult window = new() { Left = StageMode.GoBaseScene };
        stage.Object.Scene!.Add(window);
        window.Show(row, counted);
    }
}
