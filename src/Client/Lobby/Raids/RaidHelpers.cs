namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The helpers for raids, by the names that captions and tables use for them.</summary>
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
