using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Guilds;

public sealed class GvGBattleEnd(Requests.GvGBattleEnd asked) : CastleCommand
{
    /// <summary>The battle as the server has replayed it, and the number of its stage.</summary>
    private (int Stage, StageBattle Battle)? seen;

    public override async Task Prepare(Glance glance) => seen = await BattleResult.Replay(
        glance, asked.btLog,
        static call => call.Own<CastleSoldier>() is { hasBegun: true, stage: > 0 } && call.Own<OpenStage>().kind == BattleKind.GuildWar);

    public override object Run(Call call)
    {
        CastleSoldier soldier = call.Own<CastleSoldier>();
        string guild = call.Player.Account.guildID ?? "";
        // A report that comes twice, or after the war, changes nothing.
        if (soldier is { hasBegun: true, stage: > 0 } && CastleWar.Find(call, guild) is { } war && war.id == soldier.war && war.IsOn(call))
            Count(call, war, soldier, war.SideOf(guild));
        soldier.Return(call);
        return new Requests.GvGBattleEnd.Answer(soldier.state);
    }

    private void Count(Call call, CastleWar war, CastleSoldier soldier, int side)
    {
        StageBattle? battle = seen?.Stage == call.Player.Account.stageCache?.id ? seen?.Battle : null;
        if (battle is not null)
            BattleResult.UseUp(call, battle);
        int standing = battle?.Units.Count(unit => unit.Side == GameState.Turn.Player && unit.ownerUID == call.UID) ?? 0;
        bool hasWon = battle?.HasWon == true, isAtTheGate = soldier.stage == CastleSoldier.AtTheGate;
        // A battle that began before an update of the server cannot be replayed.
        if (battle is null && !BattleResult.HasOurRules(call))
        {
            standing = Math.Min(
                call.Own<OpenStage>().team.Count, asked.hpList.Count(static unit => unit is { Team: Faction.Player, HP: > 0 }));
            hasWon = standing > 0 && !asked.hpList.Exists(static unit => unit is { Team: Faction.Enemy, HP: > 0 });
        }
        int blow = CastlePay.Damage(standing);
        int lost = hasWon && isAtTheGate ? war.Break(side, blow) : 0;
        soldier.result = new KnightGuildArenaBattleResult
        {
            win = hasWon, attackCastleValue = lost, isAtTheGate = isAtTheGate,
            enemy = isAtTheGate ? war.sides[1 - side].name : call.FindPlayer(soldier.opponent)?.Avatar.name ?? "",
        };
        war.EndOrder(call, call.UID, hasWon);
        if (!hasWon)
        {
            // Another player tells of their own victory.
            if (soldier.enemies is null)
                war.Tell(1 - side, ArenaInfoType.AttackEnemyWin, call, soldier.opponent, call.UID);
            return;
        }
        soldier.points += isAtTheGate ? blow : CastlePay.Duel;
        if (isAtTheGate)
        {
            war.Tell(side, ArenaInfoType.AttackEnemyCastleWin, call, call.UID, value: lost);
            return;
        }
        war.sides[side].score += CastlePay.Duel;
        war.Tell(side, ArenaInfoType.AttackEnemyWin, call, call.UID, soldier.opponent);
    }
}

/// <summary>A battle of the war for the castles. Its result comes with <see cref="GvGBattleEnd"/>.</summary>
public sealed class CastleMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        CastleSoldier soldier = call.Own<CastleSoldier>();
        CastleWar.Company team = CastleWar.Company.Of(call.Player, soldier.team);
        QuestObject field = Field(call, soldier);
        int[] party = CheckParty(call, field, [.. team.Units()]);
        (open.team, open.opponentUID) = ([.. party], soldier.opponent);
        // The team may have changed since the order.
        Refusal.Unless(soldier.RestOf(call, soldier.team, open.team) == 0, "GVGTeamCoolDown");
        open.partners = PartnersOf(open.team, team.front, team.behind);
        StageCache cache = Make(call, field, CastleSoldier.Area, 0, new() { [call.UID] = party });
        if (call.Player.CountPlays(CastleSoldier.Victories) >= CastlePay.PaidVictories)
            TakeRewards(cache);
        StageLayout.Write(call, field, cache, StageLayout.PartyOf(call, field, cache));
        return cache;
    }

    /// <summary>The team has to rest from now on, however the battle ends.</summary>
    public override void Pay(Call call, OpenStage open)
    {
        CastleSoldier soldier = call.Own<CastleSoldier>();
        // A battle against somebody weak must not count for a later order.
        Refusal.Unless(
            soldier.stage == call.Player.Account.stageCache!.questID && soldier.opponent == open.opponentUID
                && soldier.RestOf(call, soldier.team, open.team) == 0,
            StageRules.NotOpen);
        (soldier.hasBegun, soldier.result) = (true, null);
        soldier.battles++;
        // Others may have taken the places of those who set out, and whom the enemy meets.
        soldier.Tire(call, soldier.team, [.. open.team, .. soldier.company?.Units() ?? []]);
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        if (result.IsWon && open.IsOf(EndTimeType.NextDay, call.Player))
            call.Player.NotePlay(CastleSoldier.Victories, EndTimeType.NextDay);
    }

    /// <summary>The stage of a prepared battle: a player's team on the bridge, or guards at the gate, as strong as the attackers.</summary>
    internal static QuestObject Field(Call call, CastleSoldier soldier)
    {
        if (soldier.opponent != "" && call.FindPlayer(soldier.opponent) is { } other)
        {
            if (soldier.enemies is not { } team)
                return ArenaField.LayOut(call, other, CastleSoldier.Area, soldier.stage);
            // Whoever has sent all of them home meanwhile stands there alone.
            List<int> front = team.front.Exists(unit => other.Unit(unit) is not null) ? team.front : [other.Units[0].id];
            return ArenaField.LayOut(call, other, CastleSoldier.Area, soldier.stage, front, team.behind);
        }
        QuestObject field = Json.Copy(call.Tables.Stage(CastleSoldier.Area, soldier.stage)!);
        field.levels =
        [
            TeamStrength.LevelOf((CastleCommand.TeamOf(call.Player, soldier.team) ?? []).Select(call.Player.Unit).OfType<UnitObject>()
                .Select(call.Player.LevelOf)),
        ];
        return field;
    }
}
