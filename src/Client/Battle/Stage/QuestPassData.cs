namespace Vellmarch.Client.Battle.Stage;

/// <summary>Hands a battle over from the lobby to the scene in which it is fought.</summary>
public static class QuestPassData
{
    /// <summary>The battle that the player went to last; null before the first one.</summary>
    public static StageVisit? Visit { get; set; }

    public static int AreaID => Visit?.Area ?? -1;

    public static int StageID => Visit?.Stage ?? -1;

    public static int difficulty => Visit?.Difficulty ?? 0;

    public static string allyUID => Visit?.Ally?.account.UID ?? "";

    public static bool allyIsFriend => Visit?.AllyIsFriend == true;
}
