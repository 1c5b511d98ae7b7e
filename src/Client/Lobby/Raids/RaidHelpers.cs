namespace Vellmarch.Client.Lobby.Raids;

/// <summary>What can be paid for before a raid, by the words that captions and tables have for it.</summary>
public static class RaidHelpers
{
    public static readonly string[] All = ["score_boost", "treasure_drop", "ability_boost"];

    public static string SignOf(string? helper) => helper switch
    {
        "score_boost" => "Trophy",
        "treasure_drop" => "TreasureChest",
        "ability_boost" => "ArmFlex",
        _ => "AccountQuestion",
    };
}
