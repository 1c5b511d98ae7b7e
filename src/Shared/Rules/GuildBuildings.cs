using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>When a guild can raise a building, what that needs, and when a building gives something.</summary>
public static class GuildBuildings
{
    /// <summary>The format of the date of a player's last gift, in the server's time.</summary>
    private const string DateFormat = "ddd MMM dd yyyy HH:mm:ss 'GMT+0800 (CST)'";

    /// <summary>The gold that counts as much as one item.</summary>
    private const int GoldForAPoint = 1000;

    /// <summary>The kinds of conditions for a level.</summary>
    private const int None = 0, GuildLevel = 1, Achievement = 2, OtherBuilding = 3, GuildPoints = 4;

    extension(GuildBuilding row)
    {
        /// <summary>Whether a guild fulfils the conditions for this level of a building.</summary>
        public bool IsOpenTo(KnightsGuildObject guild, IReadOnlyList<KnightsGuildBuilding> buildings) => row.available != 0
            && IsMet(guild, buildings, row.Condition1_Type, row.Condition1_p1, row.Condition1_p2)
            && IsMet(guild, buildings, row.Condition2_Type, row.Condition2_p1, row.Condition2_p2);

        /// <summary>The time until a player's next gift from a building; none when one lies there.</summary>
        /// <param name="last">The date of the last gift as text; empty for none yet.</param>
        /// <param name="now">The server's time.</param>
        public TimeSpan GetRest(string? last, DateTime now)
        {
            TimeSpan pause = TimeSpan.FromSeconds(row.parameter1);
            if (!DateTime.TryParseExact(last, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime taken))
                return TimeSpan.Zero;
            TimeSpan rest = taken + pause - now;
            // A date far in the future was written while the server's clock was wrong.
            return rest < TimeSpan.Zero || rest > 2 * pause ? TimeSpan.Zero : rest < pause ? rest : pause;
        }
    }

    /// <summary>How much of a material is still missing for the next level. The latest entry counts.</summary>
    public static int Missing(this KnightsGuildBuilding building, string type, int id, int needed) =>
        Math.Max(0, needed - (building.resource?.FindLast(entry => entry.type == type && entry.id == id)?.num ?? 0));

    /// <summary>The points for a material that a member gives, before the limit of a day.</summary>
    public static int PointsFor(Goods given) => given.Kind switch
    {
        GoodsKind.Item => given.Amount,
        GoodsKind.Gold => given.Amount / GoldForAPoint,
        _ => 0,
    };

    /// <summary>Writes the date of a gift.</summary>
    public static string Written(DateTime date) => date.ToString(DateFormat, CultureInfo.InvariantCulture);

    private static bool IsMet(KnightsGuildObject guild, IReadOnlyList<KnightsGuildBuilding> buildings, int type, int which, int needed) =>
        type switch
        {
            None => true,
            GuildLevel => guild.level >= needed,
            Achievement => guild.achievements?.Any(state => state.id == which && state.active) == true,
            OtherBuilding => buildings.Any(building => building.building_id == which && building.lv >= needed),
            GuildPoints => guild.contribution >= needed,
            _ => false,
        };
}
