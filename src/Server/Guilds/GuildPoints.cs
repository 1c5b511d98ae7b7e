using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Guilds;

/// <summary>The points that members earn for their guild, and the levels that come with them.</summary>
public static class GuildPoints
{
    private const string Today = "guildPoints";

    /// <summary>The points that a player has earned for a guild today.</summary>
    public static int OfToday(Player player) => player.CountPlays(Today);

    /// <summary>Counts what a player has done for the guild, up to a limit a day.</summary>
    public static void Earn(Call call, int points)
    {
        Player player = call.Player;
        points = Math.Min(points, call.Tables.Constant(ConstID.PersonMaxActivityPointID) - OfToday(player));
        if (points <= 0 || GuildCommand.Find(call.Work, player) is not { } guild)
            return;
        player.NotePlay(Today, EndTimeType.NextDay, points);
        player.Account.guildActivityPoint = OfToday(player);
        player.Account.guildPoint += points;
        Add(call, guild, points);
    }

    /// <summary>Adds points to a guild, which may then reach the next level. It loses none where the world now allows fewer.</summary>
    public static void Add(Call call, KnightsGuildObject guild, int points)
    {
        guild.contribution += points;
        int most = Math.Max(guild.activityPoint, call.Tables.Constant(ConstID.GuildMaxActivityPointID));
        guild.activityPoint = Math.Min(most, guild.activityPoint + points);
        List<KnightsGuildLevelUp> levels = call.Tables.Rows<KnightsGuildLevelUp>();
        KnightsGuildLevelUp? now = levels.Find(level => guild.contribution < level.guild_exp) ?? levels.LastOrDefault();
        if (now is null || now.guild_lv <= guild.level)
            return;
        (guild.level, guild.maxMemberAmount) = (now.guild_lv, now.guild_member);
        GuildDeeds.Note(call, guild, GuildDeeds.Level, guild.level);
        Yard.RaiseAll(call, guild);
    }
}

/// <summary>What a guild has achieved together. Nothing of it is lost again.</summary>
public static class GuildDeeds
{
    /// <summary>The rows of the table GuildAchievement.</summary>
    public const int Members = 1, Level = 2, Building = 3, Dungeon = 4;

    public static void Note(Call call, KnightsGuildObject guild, int id, int number)
    {
        if (call.Tables.Find<GuildAchievement>(id) is not { } row)
            return;
        AchievementActive? state = Array.Find(guild.achievements ?? [], known => known.id == id);
        if (state is null)
            guild.achievements = [.. guild.achievements ?? [], state = new AchievementActive { id = id }];
        state.max = row.parameter11;
        state.num = Math.Min(Math.Max(number, state.num), state.max);
        state.active |= state.num >= state.max;
    }
}
