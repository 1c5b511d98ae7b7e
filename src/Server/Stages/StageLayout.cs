using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Lays a battle out: who stands where, with all they bring along, and how the dice will fall. Clients begin from that, so that the
/// server can play their orders again.
/// </summary>
internal static class StageLayout
{
    /// <summary>Lays a battle out and gives it to the player who goes there.</summary>
    /// <param name="call">The player.</param>
    /// <param name="quest">The stage. Some stand only for their rewards and have no ground to fight on.</param>
    /// <param name="cache">Takes the settings, and keeps of the company those who found a place.</param>
    /// <param name="party">Who takes part.</param>
    public static void Write(Call call, QuestObject quest, StageCache cache, StageParty party)
    {
        if (quest.width > 0)
            Keep(call, cache, Make(call, quest, party));
    }

    /// <summary>The player's company as it goes out now, with the unit that somebody lends. Other kinds of battles add to it.</summary>
    public static StageParty PartyOf(Call call, QuestObject quest, StageCache cache)
    {
        (Player player, OpenStage open) = (call.Player, call.Own<OpenStage>());
        return new StageParty
        {
            areaID = cache.region, mode = ModeOf(open.kind), difficulty = cache.difficulty, randTableSeed = open.seed,
            account = player.Account, avatar = player.DescribeAvatar(), team = open.team, subTeam = open.partners,
            wantDegradateLevel = open.lowersLevels, ally = Ally(call, open), allyIsFriend = open.allyUID != "",
            chests = cache.chest?.Count ?? 0, sides = [.. Enum.GetValues<Turn>().Select(side => Behind(call, quest, side))],
        };
    }

    /// <summary>The settings of a battle, which can be given to several players.</summary>
    public static StageSettingData Make(Call call, QuestObject quest, StageParty party)
    {
        StageSettingData settings = StageSetUp.Make(call.Server.Referee.Data, quest, party);
        MasterDataSwitcher world = call.Tables.Get<MasterDataSwitcher>("MasterDataSwitcher.txt");
        (settings.noEnemyPassive, settings.noFriendPassive) = (world.noEnemyPassive, world.noFriendPassive);
        return settings;
    }

    /// <summary>Gives a battle that is laid out to the player who goes there.</summary>
    public static void Keep(Call call, StageCache cache, StageSettingData settings)
    {
        (cache.setup, call.Own<OpenStage>().rules) = (Packed.Write(settings), call.Server.Referee.Rules);

        // Who finds no place stays at home and learns nothing.
        if (cache.userUnits?.GetValueOrDefault(call.UID) is { } team)
            cache.userUnits[call.UID] = [.. team.Where(id => settings.units.Exists(unit => unit.ID == id && unit.ownerUID == call.UID))];
    }

    private static GameMode ModeOf(BattleKind kind) => kind switch
    {
        BattleKind.Raid => GameMode.CoOp,
        BattleKind.Legion => GameMode.Legion,
        BattleKind.Arena => GameMode.Arena,
        _ => GameMode.MainQuest,
    };

    /// <summary>The unit that a friend lends, or somebody who comes by.</summary>
    private static StageParty.Other? Ally(Call call, OpenStage open)
    {
        string uid = open.allyUID != "" ? open.allyUID : open.strangerUID;
        return uid != "" && call.FindPlayer(uid) is { } ally
            ? new StageParty.Other(ally.Account, ally.DescribeAvatar(), [open.allyUnit], [])
            : null;
    }

    /// <summary>What guild and legion add to a side.</summary>
    private static SideBonuses Behind(Call call, QuestObject quest, Turn side)
    {
        // Stages without any ground are never fought.
        if (quest.width <= 0)
            return SideBonuses.None;
        GuildHall? hall = call.Player.Account.guildID is { Length: > 0 } guild ? call.Work.Find<GuildHall>(guild) : null;
        Backing player = new() { Guild = hall?.buildings ?? [] };
        if (call.Own<OpenStage>().kind == BattleKind.Legion)
            player = LegionLayout.AddLegion(call, player);
        return SideBonuses.Of(call.Server.Referee.Data, side, quest, player);
    }
}
