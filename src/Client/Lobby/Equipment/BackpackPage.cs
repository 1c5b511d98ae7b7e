namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>One of the backpack's lists, with the details of the chosen thing. One class serves all lists.</summary>
public sealed partial class BackpackPage(string url) : UIFramePage
{
    public const string Skills = "/backpackskillpage/", Weapons = "/backpackweaponpage/", Items = "/backpackitempage/",
        Jewels = "/backpackjewelrypage/";

    /// <summary>The ids that the address limits the list to, such as "#12#34"; empty for all.</summary>
    private string asked = "";

    /// <summary>Whether the list shows things in use instead of stored ones: weapons that units carry, jewels in their sockets.</summary>
    private bool showsUsed;

    /// <summary>Whether the player has asked for them.</summary>
    private bool wantsUsed;

    public override string URL => url;

    private enum BagMode
    {
        SKILL,
        ITEM,
        WEAPON,
        JEWELRY,
    }

    private BagMode bagMode =>
        URL switch { Skills => BagMode.SKILL, Weapons => BagMode.WEAPON, Jewels => BagMode.JEWELRY, _ => BagMode.ITEM };

    private static UserDataObject? Account => ClientData.instance.userData;

    /// <param name="param">May name the things to list.</param>
    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        asked = param.ElementAtOrDefault(2) ?? "";
        // New players have no stored weapons yet, but their units carry some.
        showsUsed = wantsUsed
            || (bagMode == BagMode.WEAPON && Armory.Weapons.Any() && Armory.Weapons.All(static weapon => weapon.Bearer >= 0));
        // Whoever comes back from work on a thing finds the list where they left it.
        things.List.InPlace(ShowFirstKind);
    }

    /// <summary>Whether an address such as "/backpackitempage/#12#34" excludes a thing, since it names others.</summary>
    public static bool FilterID(string content, int id)
    {
        string[] ids = content.Replace("/", "", StringComparison.Ordinal).Split('#');
        return ids.Length > 1 && !ids.Skip(1).Any(one => int.TryParse(one, out int wanted) && wanted == id);
    }

    /// <summary>Refreshes the list from the account, and keeps the choice.</summary>
    private void List()
    {
        List<Thing> entries = Entries(Kind);
        things.List.Empty.Caption = rules?.LeavesOut == true ? bagMode == BagMode.SKILL ? "Skill_noneFits" : "Sell_noneFits"
            : showsUsed ? "Bag_noneUsed" : "Bag_empty";
        things.Show(entries);
    }

    private void ShowFirstKind()
    {
        used?.Caption = showsUsed ? "Bag_showStored" : "Bag_showUsed";
        used?.Icon = showsUsed ? "BagPersonal" : "HandBackRight";
        if (kinds is null)
            List();
        else
            kinds.ChooseFilled(Kind, kind => Entries(kind).Count > 0);
    }

    private void SwitchUsed()
    {
        wantsUsed = showsUsed = !showsUsed;
        ShowFirstKind();
    }

    private void ShowChosen()
    {
        if (things.Current is { } thing)
            pane.Show(thing, things.List.Records);
        else
            pane.ShowNothing(showsUsed ? "Bag_nothingUsed" : "Bag_nothing");
    }
}
