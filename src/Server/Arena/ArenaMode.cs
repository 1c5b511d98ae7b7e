using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>Battles against the defending teams of other players. Only battles that were fought to their end count.</summary>
public sealed class ArenaMode : BattleMode
{
    public override bool CountsDefeats(OpenStage open) => true;

    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        PvPStanding own = PvPStanding.Of(call, Seasons.Current(call));
        string opponent = wish.targetUID ?? "";
        QuestObject stage = ArenaField.Against(call, own, opponent, wish.region, wish.questID);
        Refusal.Unless(own.plays > 0, "error_ArenaNoPlays");
        int[] party = CheckParty(call, stage, wish.userUnits.GetValueOrDefault(call.UID));
        UserDataObject account = call.Player.Account;
        open.opponentUID = opponent;
        open.team = [.. party];
        open.partners = PartnersOf(
            open.team, account.GetArenaTeamList(UserDataObject.Selected), account.GetArenaSubTeamList(UserDataObject.Selected));
        StageCache cache = Make(call, stage, wish.region, 0, new() { [call.UID] = party });
        (cache.isArena, cache.enemyUID) = (true, opponent);
        cache.reward = [.. cache.reward ?? [], new DropItem { type = Goods.Standing(0).Word, amount = ArenaPay.Victory }];
        StageLayout.Write(call, stage, cache, StageLayout.PartyOf(call, stage, cache));
        return cache;
    }

    public override void Pay(Call call, OpenStage open) => call.Own<PvPStanding>().plays--;

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        if (!result.IsWon && result.Seen is not { IsOver: true, HasWon: false })
            return;
        PvPStanding own = call.Own<PvPStanding>();
        own.AddScore(result.IsWon ? ArenaPay.Victory : ArenaPay.Defeat);
        own.CountPlace(call);
        if (result.IsWon)
        {
            own.wins++;
            call.Player.Account.totalWinCount++;
        }
        else
        {
            call.Player.Give(Goods.Standing(ArenaPay.Defeat));
        }
        // A round that began in the last season counts nothing in the new one.
        if (call.FindPlayer(open.opponentUID) is not { } defender
            || Seasons.At(call.Tables, call.Now.Date) is not { } season || season.id != own.season)
            return;
        own.Part(call, season, defender.UID);
        PvPStanding theirs = call.Work.Get<PvPStanding>(defender.UID);
        theirs.Enter(season);
        theirs.Receive(defender, isHeld: !result.IsWon);
    }
}
