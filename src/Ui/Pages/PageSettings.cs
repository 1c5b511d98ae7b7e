using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Pages;

/// <summary>The names under which the choices of list pages are saved. A page's address tells what it lists.</summary>
public static class PageSettings
{
    /// <summary>The prefix of the file with the values that are left on.</summary>
    public const string LeftOn = "reverse_";

    private const string listOrderKeyFile = "PageListOrder";

    /// <summary>The file of the chosen order.</summary>
    public static string SortFile(string url) => KindOf(url) switch
    {
        PageKind.Friends => "FriendSortKey",
        PageKind.SkillLibrary => "SkillLibSortKey",
        PageKind.Skills => "SkillSortKey",
        PageKind.UnitLibrary => "UnitLibSortKey",
        PageKind.Units => "UnitSortKey",
        _ => url.Replace('/', '_'),
    };

    /// <summary>The file of the filter; null for pages without one.</summary>
    public static string? FilterFile(string url) => KindOf(url) switch
    {
        PageKind.UnitLibrary => "UnitLibFilterKey",
        PageKind.Units => "UnitFilterKey",
        PageKind.Other => "filter" + url.Replace('/', '_'),
        _ => null,
    };

    public static string ReadSortKey(string url) => ClientFlag.GetStr(SortFile(url));

    public static void KeepSortKey(string url, string key) => ClientFlag.SetStr(SortFile(url), key);

    public static bool IsAscending(string url) => ReadOrders().GetValueOrDefault(SortFile(url));

    /// <summary>All pages keep their direction in one file, so it is read again before each change.</summary>
    public static void SetAscending(string url, bool ascending)
    {
        Dictionary<string, bool> orders = ReadOrders();
        if (orders.TryGetValue(SortFile(url), out bool now) && now == ascending)
            return;
        orders[SortFile(url)] = ascending;
        ClientFlag.SetStr(listOrderKeyFile, Json.Write(orders));
    }

    /// <param name="prefix">"" for the values that are switched off, or <see cref="LeftOn"/>.</param>
    public static List<FilterComponent> ReadFilter(string url, string prefix = "") =>
        FilterFile(url) is { } file && Json.TryRead(ClientFlag.GetStr(prefix + file), out List<FilterComponent>? filter) ? filter : [];

    public static void KeepFilter(string url, List<FilterComponent> filter, string prefix = "")
    {
        if (FilterFile(url) is { } file)
            ClientFlag.SetStr(prefix + file, Json.Write(filter));
    }

    /// <param name="url">The address of a list, or the kind of its entries.</param>
    public static string CaptionOfSortKey(string url, string key)
    {
        if (key is "ID" or "Seniority")
        {
            bool friends = url.Contains("friend") || url.Contains("selectally");
            bool units = url.Contains("units") || url.Contains("library") || url.Contains("teammatepage");
            return (key, friends, units) switch
            {
                ("ID", true, _) => Caption.Get("UserID"),
                ("ID", _, true) => Caption.Get("SortRule_release_time"),
                ("Seniority", _, true) => Caption.Get(url.Contains("library") ? "SortRule_rely_unit" : "SortRule_own_time"),
                ("Seniority", _, _) => Caption.Get("SortRule_own_time"),
                _ => key,
            };
        }
        return Caption.Get(key == "HP" ? "UnitProp_0" : key);
    }

    private enum PageKind
    {
        Friends,
        SkillLibrary,
        Skills,
        UnitLibrary,
        Units,
        Other,
    }

    private static PageKind KindOf(string url)
    {
        bool library = url.Contains("lib");
        if (url.Contains("ally") || url.Contains("friends"))
            return PageKind.Friends;
        if (url.Contains("skill"))
            return library ? PageKind.SkillLibrary : PageKind.Skills;
        // Who can use something does not depend on the filter for other lists.
        if (url.Contains("unit") && !url.Contains("equippable"))
            return library ? PageKind.UnitLibrary : PageKind.Units;
        return PageKind.Other;
    }

    private static Dictionary<string, bool> ReadOrders() =>
        Json.TryRead(ClientFlag.GetStr(listOrderKeyFile), out Dictionary<string, bool>? orders) ? orders : [];
}
