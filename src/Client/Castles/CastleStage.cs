using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Castles;

/// <summary>A battle in the war between two guilds. It leads back to the castles, whatever its end.</summary>
public sealed class CastleStage : StageKind
{
    public override bool CountsDefeats => true;

    public override string RetreatWords => "War_retreat";

    public override TeamKind Teams(StageVisit visit) => TeamKind.GuildWar;

    public override IEnumerator Report(BattleResult told, Reply<string> reply)
    {
        Reply<GvGBattleEnd.Answer> end = new();
        yield return Server.Insist(new GvGBattleEnd { hpList = told.hpList ?? [], btLog = told.orders ?? "" }, end);
        // The server replays the battle from the open stage, which the second report closes.
        if (end.Ending is Ending.Good or Ending.Refused)
            yield return base.Report(told, reply);
        if (!end.IsGood)
            reply.FailLike(end, end.Refusal);
    }

    public override void ShowResult(SceneController stage, BattleGains gains) => stage.Ending.Show(new UIBattleResult(gains)
    {
        Home = () => stage.Ending.GoOnTo(""), HomeCaption = "War_on",
    });

    public override void AfterDefeat(SceneController stage) => stage.Ending.Retreat();

    public override void Leave(StageVisit visit) => InitPrefab.GoGVGScene();
}
