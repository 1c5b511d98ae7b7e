namespace Vellmarch.Client.Battle.Stage;

/// <summary>Passes a battle from the lobby to the battle scene.</summary>
public static class QuestPassData
{
    static QuestPassData() => Loop.AddReset(static () => Visit = null);

    /// <summary>The last battle that the player has entered; null before the first one.</summary>
    public static StageVisit? Visit { get; set; }

    [FixedName]
    public static int AreaID => Visit?.Area ?? -1;

    [FixedName]
    public static int StageID => Visit?.Stage ?? -1;

    public static int difficulty => Visit?.Difficulty ?? 0;

    public static string allyUID => Visit?.Ally?.account.UID ?? "";

    public static bool allyIsFriend => Visit?.AllyIsFriend == true;
}
