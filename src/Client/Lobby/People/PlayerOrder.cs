namespace Vellmarch.Client.Lobby.People;

/// <summary>Sorts players by the chosen key, and adds each one's value of it.</summary>
internal static class PlayerOrder
{
    private const string Usual = "Level", LastLogin = "LastLogin", Element = "UnitElem";

    /// <summary>Lets the player choose the order of a page's list of friends.</summary>
    public static ListOrder On(UIFramePage page, ListHead head, Action list) => new(page, head.Order, "friends", Usual, list);

    /// <param name="ofUnits">Whether the level is that of the units, as when one is to be borrowed, and not that of the players.</param>
    public static List<PlayerInfo> Sort(IEnumerable<PlayerInfo> players, ListOrder order, bool ofUnits = false)
    {
        order.Show();
        (string key, string caption) = (order.Key, order.Name);
        List<PlayerInfo> sorted = [.. players.OrderBy(player => key == Usual ? -LevelOf(player) : Index(player, key)).ThenBy(
            static player => player.UID, StringComparer.Ordinal)];
        return order.Turn(sorted).ConvertAll(player => player with
        {
            Worth = key switch
            {
                LastLogin => "",
                Usual => Caption.Get("Social_level", Numbers.Written(LevelOf(player))),
                _ => $"{caption}: {Written(player.Leader, key)}",
            },
        });

        int LevelOf(PlayerInfo player) => ofUnits ? player.Leader.GetLv() : player.Level;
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
