using System.Globalization;
using System.Text;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Type words of goods, durations as text, and addresses of pages.</summary>
public static partial class MiscUtilities
{
    private const int LargestMagic = 9999999;

    public static IconType GetIconTypeByString(string type) => type.ToLowerInvariant() switch
    {
        "item" => IconType.Item,
        "skill" => IconType.Skill,
        "buff" => IconType.Buff,
        "weapon" => IconType.Weapon,
        _ => IconType.Invalid,
    };

    [FixedName]
    public static ShopItemType GetShopTypeByString(string type) =>
        Goods.KindOf(type) is { } kind && Enum.IsDefined((ShopItemType)kind) ? (ShopItemType)kind : ShopItemType.Invalid;

    /// <summary>The type word of goods for an <see cref="ObjectType"/> number.</summary>
    [FixedName]
    public static string GetTypeByInt(int type) =>
        Enum.IsDefined((ObjectType)type) && type != (int)ObjectType.MAX ? new Goods((GoodsKind)type).Word : "";

    [FixedName]
    public static bool IsCurrency(string type) =>
        type.ToLowerInvariant() is var word && (word is "gold" or "karma" || word.Contains("gem", StringComparison.Ordinal));

    /// <summary>
    /// A duration as players read it everywhere: "2d 5h 10min", with seconds only when it is shorter than a minute.
    /// </summary>
    public static string FormatTimeSpanStr(TimeSpan timeSpan)
    {
        StringBuilder text = new();
        Append(timeSpan.Days, "Days");
        Append(timeSpan.Hours, "Hours");
        Append(timeSpan.Minutes, "Minutes");
        if (text.Length == 0)
            Append(timeSpan.Seconds, "Seconds");
        return text.ToString().TrimEnd();

        void Append(int amount, string unit)
        {
            if (amount > 0)
                text.Append(CultureInfo.InvariantCulture, $"{amount}{Caption.Get(unit)}");
        }
    }

    public static string FormatTimeSpanStr(int hours, int mins, int sec) => FormatTimeSpanStr(new TimeSpan(hours, mins, sec));

    /// <summary>The separator before a new part of a page's query.</summary>
    public static string CheckPrepos(string origURL) => origURL.EndsWith('?') ? "" : origURL.Contains('?') ? "&" : "?";

    /// <summary>Adds what pages of the game's own server need to know. Other servers get nothing.</summary>
    /// <param name="ticket">Tells the page who reads it; "" for anybody.</param>
    public static string AppendNeededURL(string URL, string ticket = "")
    {
        string server = SystemConfig.Get("game_server_address");
        if (!Uri.TryCreate(URL, UriKind.Absolute, out Uri? address) || !address.Host.Equals(server, StringComparison.OrdinalIgnoreCase))
            return URL;
        Append("server", server);
        Append("port", SystemConfig.Get("game_server_port"));
        if (ticket != "")
            Append("ticket", ticket);
        Append("randommagic", Random.Shared.Next(LargestMagic).ToString(CultureInfo.InvariantCulture));
        return URL;

        void Append(string name, string value)
        {
            if (!URL.Contains(name + "=", StringComparison.Ordinal))
                URL += $"{CheckPrepos(URL)}{name}={Uri.EscapeDataString(value)}";
        }
    }
}
