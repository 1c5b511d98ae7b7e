namespace Vellmarch.Ui.Lists;

/// <summary>
/// Chooses the order of another page's list. A press on a key applies it at once, and saves it.
/// </summary>
public sealed class UISortingPage : LobbyPanel
{
    private static readonly string[] UnitKeys =
    [
        "Seniority", "ID", "Level", "Rare", "LimitBreak", "UnitElem", "UnitClass", "MoveType", "HP",
        "Attack", "MagicPower", "Defence", "Move", "CriticalHit", "Dodge", "Accuracy",
    ];

    private static readonly string[] SkillKeys = ["Seniority", "ID", "Rare", "SkillType", "Level", "NumPossessed"];

    /// <summary>The sort keys by the type of the list, with those that do not apply to it and stay grey.</summary>
    private static readonly Dictionary<string, (string[] Keys, string[] Idle)> KeysOf = new()
    {
        ["units"] = (UnitKeys, []),
        ["friends"] = ([.. UnitKeys.Except(["ID"]).Prepend("LastLogin")], ["LimitBreak", "Seniority"]),
        ["library"] = (UnitKeys, ["Level", "LimitBreak"]),
        ["skills"] = (SkillKeys, []),
        ["skillslib"] = (SkillKeys, ["Seniority", "NumPossessed"]),
        ["weapons"] = (["Seniority", "ID", "Rare", "Level", "WeaponType"], []),
        ["guilds"] = (["GuildMember", "GuildRanking", "GuildLevel", "GuildCreateTime"], []),
        ["branchQuest"] = (UnitKeys, []),
    };

    private SortWindow window = null!;
    private UIFramePage? sorted;
    private string selectKey = "";

    public override string URL => "/sortingpage/";

    /// <param name="parent">The page whose list is sorted.</param>
    /// <param name="kind">The type of the list: "units", "skills", "guilds" and so on.</param>
    /// <param name="back">Called when this page closes, whatever was chosen.</param>
    public static void Open(UIFramePage parent, string kind, Action? back)
    {
        if (UIFrameManager.GetOrAddPage<UISortingPage>() is not { } page)
            return;
        page.Setup(parent, parent.sortingKey, back);
        UIFrameManager.GoURL(page.URL + kind);
    }

    /// <summary>Prepares the page for callers who open it by its address, which tells what is listed: "/sortingpage/units".</summary>
    /// <param name="parent">The page whose list is sorted.</param>
    /// <param name="back">Called when this page closes, whatever was chosen.</param>
    public void Setup(UIFramePage parent, string defaultKey, Action? back) => (sorted, selectKey, Back) = (parent, defaultKey, back);

    public override void OnOpen(string[] param)
    {
        string kind = param.ElementAtOrDefault(2) ?? "";
        (string[] keys, string[] idle) = KeysOf.GetValueOrDefault(kind, ([], []));
        window.ShowKeys(keys.Select(key => new Chip
        {
            Name = key, Text = PageSettings.CaptionOfSortKey(kind, key), IsOn = key == selectKey, Enabled = !idle.Contains(key),
            Clicked = () => SelectSortKey(key),
        }));
        ShowOrder();
        base.OnOpen(param);
    }

    public void SelectSortKey(string key)
    {
        ButtonSFX.Close();
        selectKey = key;
        sorted?.sortingKey = key;
        Close();
    }

    public void ChangeOrder()
    {
        sorted?.listOrderIsAscending = !sorted.listOrderIsAscending;
        ShowOrder();
    }

    private void ShowOrder()
    {
        bool isAscending = sorted?.listOrderIsAscending == true;
        window.ShowOrder(Caption.Get(isAscending ? "SortRule_isAscending_true" : "SortRule_isAscending_false"), isAscending);
    }

    protected override Panel BuildWindow() =>
        window = new SortWindow(ChangeOrder, new PaperButton
        {
            Name = "close sorting", Caption = "Close", Width = 160, Height = 54, Clicked = Cancel,
        });
}
