namespace Vellmarch.Client.Lobby.People;

/// <summary>Sorts players by the chosen key, and adds each one's value of it.</summary>
internal static class PlayerOrder
{
    public const string Usual = "Level";
    private const string LastLogin = "LastLogin", Element = "UnitElem";

    /// <param name="key">A key of the sorting page.</param>
    /// <param name="caption">The caption of the key.</param>
    /// <param name="isReversed">Elements are sorted upward, all other keys downward, unless this is set.</param>
    public static List<PlayerInfo> Sort(IEnumerable<PlayerInfo> players, string key, string caption, bool isReversed)
    {
        List<PlayerInfo> sorted = [.. players.OrderBy(player => Index(player, key)).ThenBy(
            static player => player.UID, StringComparer.Ordinal)];
        if (isReversed)
            sorted.Reverse();
        return sorted.ConvertAll(player => player with
        {
            Worth = key switch
            {
                LastLogin => "",
                Usual => Caption.Get("Social_level", Written(player.Leader, key)),
                _ => $"{caption}: {Written(player.Leader, key)}",
            },
        });
    }

    private static long Index(PlayerInfo player, string key) => key switch
    {
        LastLogin => -player.LastLogin,
        Element => player.Leader.GetElement(),
        _ => -player.Leader.GetPropertyByStr(key),
    };

    private static string Written(UnitObject leader, string key)
    {
        int value = leader.GetPropertyByStr(key);
        return key switch
        {
            Element => Caption.Get($"Element_{value}"),
            "UnitClass" => Caption.Get($"class_{leader.GetClass(null)}"),
            "MoveType" => Caption.Get($"MovingType_{value}"),
            "Rare" => new string('★', Math.Max(0, value)),
            _ => Numbers.Written(value),
        };
    }
}
