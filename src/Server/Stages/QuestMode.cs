using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The stages of the quest pages, for one player and perhaps a borrowed unit.</summary>
public sealed class QuestMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        Player player = call.Player;
        QuestObject stage = StageRules.Enter(call, wish.region, wish.questID, wish.difficulty);
        // Raids are only fought with the members of a room.
        Refusal.Unless(RaidArea.Find(call, wish.region, wish.questID) is null, StageRules.NotOpen);
        // Uses the selected team by default, since older pages do not send the units.
        wish.userUnits.TryAdd(call.UID, [.. player.CurrentTeam()]);
        int[] party = CheckParty(call, stage, wish.userUnits[call.UID]);
        open.holders = Watch.Muster(call, wish.region, wish.questID, party);
        foreach ((string uid, int[]? lent) in wish.userUnits.Where(entry => entry.Key != call.UID))
        {
            // A helper who is not a friend must be one whom the server offers.
            bool isStranger = stage.hasG && RandomAlly.Near(call).Contains(uid);
            Refusal.Unless(lent?.Length == 1 && (isStranger || player.CanBorrowFrom(uid)), "error_AllyNotReady");
            Refusal.Unless(call.FindPlayer(uid)?.Lends(lent[0]) == true, "error_AllyNotReady");
            (open.allyUID, open.strangerUID, open.allyUnit) = isStranger ? ("", uid, lent[0]) : (uid, "", lent[0]);
        }
        (open.team, open.lowersLevels) = ([.. wish.userUnits[call.UID]], wish.lowersLevels == true);
        open.partners = Partners(call, wish.region, open.team);
        int cost = StageRules.Cost(call, stage, wish.region);
        Refusal.Unless(player.HasActionPoints(cost), Player.NotEnoughPoints);

        StageCache cache = Make(call, stage, wish.region, wish.difficulty, wish.userUnits);
        cache.cost = cost;
        if (Watch.WasRewarded(call, open, wish.region, stage.id))
            TakeRewards(cache);
        if (stage.continuous > 0)
            Waves.Begin(call, stage, wish.region, cache);
        StageLayout.Write(call, stage, cache, StageLayout.PartyOf(call, stage, cache));
        return cache;
    }

    /// <summary>The supporter of each unit, from the kind of teams for the area. Whoever is on an errand supports nobody.</summary>
    private static List<int> Partners(Call call, int area, List<int> company)
    {
        UserDataObject account = call.Player.Account;
        bool holdsDown = Watch.IsForHolding(call, area);
        List<int> behind = account.GetMainSubTeam(UserDataObject.Selected, holdsDown) ?? [];
        return PartnersOf(
            company, account.GetMainTeam(UserDataObject.Selected, holdsDown),
            behind.ConvertAll(id => account.GetUnitObjByID(id)?.expedition == true ? -1 : id));
    }

    public override void Pay(Call call, OpenStage open)
    {
        // Quick clears may have used up the battles of the day since the stage was opened.
        QuestObject stage = BattleResult.Row(call, call.Player.Account.stageCache!);
        Refusal.Unless(stage.CanUse(call.Player.CountPlays(stage.playLogKey)), StageRules.NoPlays);
        if (open.allyUID != "")
            call.Player.NoteBorrowing(open.allyUID);
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        // A stage with several waves is cleared with the last one.
        if (!result.IsWon || !Waves.IsLast(stage))
            return;
        Progress.Note(call, BattleResult.Row(call, stage), stage.region, stage.difficulty);
        Watch.Hold(call, stage.region, stage.questID, open.holders);
        Watch.NoteReward(call, open, stage.region, stage.questID);
    }
}
