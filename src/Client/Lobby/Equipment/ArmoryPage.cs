namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The player's belongings, with a tab for each kind.</summary>
public sealed class ArmoryPage : TabPage
{
    public const string Address = "/backpackpage/";

    public const string WeaponTab = "Weapon_Title";

    public override string URL => Address;

    protected override string Outlook => "armoury";

    protected override string Lesson => "OpenItemPage";

    protected override string TitleCaption => "Place_armory";

    protected override float TabWidth => 114;

    protected override float LastTabEnds => 102;

    public override IReadOnlyList<TabLink> AllTabs { get; } =
    [
        new(BackpackPage.Skills, "Bag_skills", "skill"), new(BackpackPage.Weapons, "Bag_weapons", WeaponTab, "Weapon_Sell"),
        new(BackpackPage.Items, "Bag_items", "item"),
        new(BackpackPage.Jewels, "Bag_jewels", "jewelry"),
    ];
}
