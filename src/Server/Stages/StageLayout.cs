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
/// Sets up a battle: the units with their places and equipment, and the seed of the random numbers. Clients begin from this setup, so that
/// the server can replay their orders.
/// </summary>
internal static class StageLayout
{
    /// <summary>Sets up a battle and stores it for the player.</summary>
    /// <param name="call">The player.</param>
    /// <param name="quest">The stage. Some exist only for their rewards and have no map.</param>
    /// <param name="cache">Receives the settings, and keeps only the units that have a place.</param>
    /// <param name="party">The participants.</param>
    public static void Write(Call call, QuestObject quest, StageCache cache, StageParty party)
    {
        if (quest.width > 0)
            Keep(call, cache, Make(call, quest, party));
    }

    /// <summary>The player's current units, with the borrowed one. Other modes add to it.</summary>
    public static StageParty PartyOf(Call call, QuestObject quest, StageCache cache)
    {
        (Player player, OpenStage open) = (call.Player, call.Own<OpenStage>());
        return new StageParty
        {
            areaID = cache.region, mode = ModeOf(open.kind), difficulty = cache.difficulty, randTableSeed = open.seed,
            account = player.Account, avatar = player.DescribeAvatar(), team = open.team, subTeam = open.partners,
            wantDegradateLevel = open.lowersLevels, ally = Ally(call, open), allyIsFriend = open.allyUID != "",
            chests = cache.chest?.Count ?? 0, sides = SidesOf(call, quest, open.kind),
        };
    }

    /// <summary>The bonuses of all sides, by <see cref="Turn"/>. On the player's side the caller's guild and legion count.</summary>
    public static List<SideBonuses> SidesOf(Call call, QuestObject quest, BattleKind kind) =>
        [.. Enum.GetValues<Turn>().Select(side => Behind(call, quest, side, kind))];

    /// <summary>The settings of a battle, which can be given to several players.</summary>
    public static StageSettingData Make(Call call, QuestObject quest, StageParty party)
    {
        StageSettingData settings = StageSetUp.Make(call.Server.Referee.Data, quest, party);
        MasterDataSwitcher world = call.Tables.Get<MasterDataSwitcher>();
        (settings.noEnemyPassive, settings.noFriendPassive) = (world.noEnemyPassive, world.noFriendPassive);
        return settings;
    }

    /// <summary>Stores a prepared battle for the player.</summary>
    public static void Keep(Call call, StageCache cache, StageSettingData settings)
    {
        (cache.setup, cache.rules) = (Packed.Write(settings), call.Server.Referee.Rules);
        call.Own<OpenStage>().rules = cache.rules.OfBattles;

        // Units without a place take no part and gain no experience.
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

    /// <summary>The unit of a friend or of a helper.</summary>
    private static StageParty.Other? Ally(Call call, OpenStage open)
    {
        string uid = open.allyUID != "" ? open.allyUID : open.strangerUID;
        return uid != "" && call.FindPlayer(uid) is { } ally
            ? new StageParty.Other(ally.Account, ally.DescribeAvatar(), [open.allyUnit], [])
            : null;
    }

    /// <summary>The bonuses of guild and legion for a side.</summary>
    private static SideBonuses Behind(Call call, QuestObject quest, Turn side, BattleKind kind)
    {
        // Stages without a map have no battle.
        if (quest.width <= 0)
            return SideBonuses.None;
        Backing player = new() { Guild = GuildHall.BuildingsOf(call, call.Player.Account) };
        if (kind == BattleKind.Legion)
            player = LegionLayout.AddLegion(call, player);
        return SideBonuses.Of(call.Server.Referee.Data, side, quest, player);
    }
}
