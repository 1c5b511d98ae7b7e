namespace Vellmarch.Shared.Tables;

/// <summary>
/// StaticData/MasterDataSwitcher.txt: features that the world switches on and off. Features not listed here keep their default.
/// </summary>
public sealed class MasterDataSwitcher
{
    public string? game_server_address { get; set; }
    public bool canUseCoupons { get; set; }
    public bool canUseInvitation { get; set; }

    /// <summary>Whether those whom a bell may bring stand beside it.</summary>
    public bool lotteryPickUpToken { get; set; } = true;

    // Passive skills that do not work in battle: those of all sides but the player's, and those of borrowed units.
    public bool noEnemyPassive { get; set; }
    public bool noFriendPassive { get; set; }

    public ButtonSwitcher[]? homeButtonSwitch { get; set; }
    public TopButtonSwitcher[]? topButtonSwitch { get; set; }
    public NewTutorialActive[]? newTutorialActive { get; set; }
    public ButtonStateSwitcher[]? btnState { get; set; }

    public ButtonSwitcher? GetButtonSwitcher(string name) => homeButtonSwitch?.FirstOrDefault(entry => entry.name == name);

    public NewTutorialActive? GetTutorialData(string key) => newTutorialActive?.FirstOrDefault(entry => entry.keyName == key);

    public ButtonStateSwitcher? GetButtonState(string key) => btnState?.FirstOrDefault(entry => entry.key == key);
}

public sealed class ButtonSwitcher
{
    /// <summary>The button's name in the layout.</summary>
    public string? name { get; set; }

    /// <summary>The caption key of its description; empty for none.</summary>
    public string? infoTCKey { get; set; }

    public bool visiable { get; set; }
    public bool active { get; set; }

    // The stage after which the place is of use; 0 if it is from the start.
    public int usefulArea { get; set; }
    public int usefulQuest { get; set; }
}

public sealed class TopButtonSwitcher
{
    /// <summary>The page that the tab opens.</summary>
    public string? buttonURL { get; set; }

    public bool invisiable { get; set; }
    public bool active { get; set; }
}

public sealed class NewTutorialActive
{
    /// <summary>Also the name of the flag that marks it as seen.</summary>
    public string? keyName { get; set; }

    public bool active { get; set; }
    public string? tutorialFileName { get; set; }
}

/// <summary>The progress that unlocks a button.</summary>
public sealed class ButtonStateSwitcher
{
    public string? key { get; set; }
    public int passedArea { get; set; }
    public int passedQuest { get; set; }
    public int level { get; set; }
}
