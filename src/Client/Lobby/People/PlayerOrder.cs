namespace Vellmarch.Client.Lobby.People;

/// <summary>Sorts players by the chosen key, and adds each one's value of it.</summary>
internal static class PlayerOrder
{
    private const string Usual = "Level", LastLogin = "LastLogin", Element = "UnitElem";

    /// <summary>Lets the player choose the order of a page's list of friends.</summary>
    public static ListOrder On(UIFramePage page, ListHead head, Action list) => new(page, head.Order, "friends", Usual, list);

    public static List<PlayerInfo> Sort(IEnumerable<PlayerInfo> players, ListOrder order)
    {
        order.Show();
        (string key, string caption) = (order.Key, order.Name);
        List<PlayerInfo> sorted = [.. players.OrderBy(player => Index(player, key)).ThenBy(
            static player => player.UID, StringComparer.Ordinal)];
        return order.Turn(sorted).ConvertAll(player => player with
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
