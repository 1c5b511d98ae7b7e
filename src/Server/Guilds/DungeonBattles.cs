using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;
using Code = Vellmarch.Shared.Requests.KnightGuildDungeonErrorCode;

namespace Vellmarch.Server.Guilds;

public sealed class EnterGuildDungeon(Requests.EnterGuildDungeon asked) : DungeonCommand
{
    /// <summary>Seconds for which a zone is kept for a player whose battle has not begun.</summary>
    private const long Reserved = 120;

    /// <summary>Seconds before a zone is kept again for a player who let it wait in vain, so that nobody can keep the others out.</summary>
    private const long Pause = 60 * 60;

    public override object Run(Call call)
    {
        GuildDungeonDesignData row = Row(call, asked.id);
        GuildDungeon.Zone zone = Zone(call, asked.id);
        DungeonVisit visit = call.Own<DungeonVisit>();
        NeedLevel(call);
        Need(zone.hp > 0 && new TimePeriod(row.dateBegin ?? "", row.dateEnd ?? "").IsInTime(call.Now.Date), Code.DungeonNotOpen);
        Need(!zone.Others(call).Any(), Code.OtherPlayerInDungeo);
        Need(PlaysLeft(call) > 0, Code.ZeroDp);
        Need(!visit.WasElsewhere(call), Code.JoinGuildNotEnoughTime);
        Need(DungeonMode.TeamOf(call, asked.team)?.Exists(static unit => unit >= 0) == true, Code.TeamNotExist);
        List<QuestObject> stages = Json.Copy(call.Tables.Stages(row.PVE_quest_id));
        QuestObject stage = DungeonBoss.Wound(stages, row, zone.hp);
        // Before the zone is kept: whoever cannot go must not keep the others out.
        call.Player.Heed(call.Player.Account.WhyNotSetOut(DungeonMode.TeamOf(call, asked.team)!, stage.PlacesForTeam));

        (visit.zone, visit.area, visit.stage, visit.team) = (asked.id, row.PVE_quest_id, row.PVE_stage_id, asked.team);
        (visit.hasBegun, visit.hasFought, visit.week) = (false, false, zone.week);
        visit.endTime = call.Now.Seconds + LengthOfBattle;
        Dungeon(call).zones.ForEach(other => other.visitors.Remove(call.UID));
        if (call.Now.Seconds - visit.kept is < 0 or >= Pause)
            zone.visitors[call.UID] = (visit.kept = call.Now.Seconds) + Reserved;
        WebMasterData table = call.Server.MasterData.Wrap(Files.Tables.StagesOf(visit.area), Json.Write(stages));
        return new Requests.EnterGuildDungeon.Answer(visit.area, visit.stage, visit.endTime, call.Now.Seconds, table);
    }
}

public sealed class UpdatePlayerEndTime : DungeonCommand
{
    public override object Run(Call call)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        Need(visit is { zone: not DungeonVisit.None, hasFought: true }, Code.NotInBattle);
        if (!visit.hasBegun)
            visit.endTime = Zone(call, visit).visitors[call.UID] = call.Now.Seconds + LengthOfBattle;
        visit.hasBegun = true;
        return new Requests.UpdatePlayerEndTime.Answer(visit.endTime, call.Now.Seconds);
    }
}

public sealed class BattleEnd(Requests.BattleEnd asked) : DungeonCommand
{
    /// <summary>
    /// Seconds after the end of the battle time in which a report still counts when the week has ended meanwhile. Whoever closed the game
    /// in the battle may only be back the next evening, and then it ends as it stands.
    /// </summary>
    private const long Grace = 24 * 60 * 60;

    /// <summary>The battle as the server has replayed it, and the number of its stage.</summary>
    private (int Stage, StageBattle Battle)? seen;

    public override async Task Prepare(Glance glance) => seen = await BattleResult.Replay(
        glance, asked.btLog,
        static call => call.Own<DungeonVisit>() is { zone: not DungeonVisit.None, hasFought: true }
            && call.Own<OpenStage>().kind == BattleKind.GuildDungeon);

    public override object Run(Call call)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        int stage = call.Player.Account.stageCache?.id ?? 0;
        // A report that comes twice gets the same answer and has no other effect.
        if (visit is { zone: DungeonVisit.None, told: { } told } && visit.lastStage == stage)
            return told;
        // Somebody may have sent the player away from the guild during the battle.
        Need(visit.zone != DungeonVisit.None, GuildCommand.Find(call.Work, call.Player) is null ? Code.NotFindGuild : Code.NotInBattle);

        GuildDungeonDesignData row = Row(call, visit.zone);
        GuildDungeon.Zone zone = Zone(call, visit);
        bool isLate = visit.week != call.Player.Week && call.Now.Seconds > visit.endTime + Grace;
        int loss = !visit.hasFought || isLate ? 0
            : seen?.Stage == stage ? LossOf(seen.Value.Battle, row.Boss_id)
            // A battle that began before an update of the server cannot be replayed.
            : asked.hpList.Count > 0 && !BattleResult.HasOurRules(call) ? zone.hp - HealthOf(row.Boss_id)
            : 0;
        if (loss > 0 && seen is { } fought)
            BattleResult.UseUp(call, fought.Battle);
        int dealt = zone.Hit(call.UID, loss);
        zone.visitors.Remove(call.UID);
        if (dealt > 0)
            GuildDungeon.Send(call.Player, row, row.type_join, row.item_join, row.amount_join, "Gift_Dungeon");
        if (dealt > 0 && zone.hp == 0)
        {
            Dungeon(call).Reward(call, row, zone);
            GuildDeeds.Note(call, Guild(call), GuildDeeds.Dungeon, 1);
        }
        (visit.zone, visit.lastStage) = (DungeonVisit.None, stage);
        return visit.told = new Requests.BattleEnd.Answer(dealt, zone.hp);
    }

    /// <summary>The health that the boss has left, as the client reports it.</summary>
    private int HealthOf(int boss) =>
        Math.Max(0, asked.hpList.Find(unit => unit.UnitID == boss && unit.Team == Faction.Enemy)?.HP ?? 0);

    /// <summary>The health that the boss has lost in a battle.</summary>
    private static int LossOf(StageBattle battle, int boss)
    {
        int before = battle.Settings.units.Find(unit => unit.ID == boss && unit.team == (int)GameState.Turn.Enemy)?.HP ?? 0;
        return before - (battle.Units.Find(unit => unit.UnitID == boss && unit.Side == GameState.Turn.Enemy)?.HP ?? 0);
    }
}

/// <summary>A battle against the boss of a guild's dungeon. Its result for the guild comes with <see cref="BattleEnd"/>.</summary>
public sealed class DungeonMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        (GuildDungeonDesignData row, GuildDungeon.Zone zone) = FindBoss(call, visit);
        QuestObject stage = DungeonBoss.Wound(Json.Copy(call.Tables.Stages(visit.area)), row, zone.hp);
        int[] party = CheckParty(call, stage, [.. (TeamOf(call, visit.team) ?? []).Where(static unit => unit >= 0)]);
        UserDataObject account = call.Player.Account;
        open.team = [.. party];
        open.partners = PartnersOf(
            open.team, TeamOf(call, visit.team),
            account.knightGVESubTeam?.GetValueOrDefault(TeamStore.GuildDungeon.SupportKeyOf(visit.team)));
        StageCache cache = Make(call, stage, visit.area, 0, new() { [call.UID] = party });
        StageLayout.Write(call, stage, cache, StageLayout.PartyOf(call, stage, cache));
        return cache;
    }

    /// <summary>A visit counts towards the day's limit only when its battle begins.</summary>
    public override void Pay(Call call, OpenStage open)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        StageCache stage = call.Player.Account.stageCache!;
        // The player may have left that guild since, or entered another zone.
        Refusal.Unless(
            visit is { zone: not DungeonVisit.None, hasFought: false } && visit.area == stage.region && visit.stage == stage.questID,
            StageRules.NotOpen);
        FindBoss(call, visit).Zone.visitors[call.UID] = visit.endTime;
        call.Player.NotePlay(DungeonCommand.Plays, EndTimeType.NextDay);
        (visit.hasFought, visit.kept) = (true, 0);
        (visit.lastGuild, visit.lastWeek) = (call.Player.Account.guildID!, visit.week);
    }

    /// <summary>
    /// The zone that the player has entered. Refuses if somebody else has felled its boss meanwhile: nobody wins against a dead one.
    /// </summary>
    private static (GuildDungeonDesignData Row, GuildDungeon.Zone Zone) FindBoss(Call call, DungeonVisit visit)
    {
        GuildDungeonDesignData? row = call.Tables.GuildDungeons.GetGuildDungeonDesignData(visit.zone);
        GuildDungeon? dungeon = call.Player.Account.guildID is { Length: > 0 } guild ? call.Work.Find<GuildDungeon>(guild) : null;
        Refusal.Unless(row != null && dungeon != null);
        GuildDungeon.Zone zone = dungeon.Find(call, row, visit);
        Refusal.Unless(zone.hp > 0, "DungeonNotOpen");
        // Somebody else may have come first when the zone was not kept, also since the battle was prepared.
        Refusal.Unless(!zone.Others(call).Any(), "OtherPlayerInDungeo");
        return (row, zone);
    }

    /// <summary>
    /// Only if the boss has fallen for the guild too. Whoever kept that from it could win against a dying boss every day.
    /// </summary>
    public override bool IsRewarded(Call call, StageCache stage) =>
        call.Own<DungeonVisit>() is { told.hp: 0 } visit && visit.lastStage == stage.id;

    /// <summary>The units in one of the player's teams for the dungeon; null for an unknown key.</summary>
    public static List<int>? TeamOf(Call call, string team) => call.Player.Account.knightGVETeam?.GetValueOrDefault(team);
}
