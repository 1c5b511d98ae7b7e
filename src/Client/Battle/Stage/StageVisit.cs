using System.Text.Json.Serialization;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Raids;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>A battle that the player enters. It is saved with the battle.</summary>
/// <param name="Kind">The kind of battle.</param>
/// <param name="Area">The area of the stage.</param>
/// <param name="Stage">The stage; with several waves, the current one.</param>
/// <param name="Difficulty">From 0 on.</param>
public sealed record StageVisit(StageKind Kind, int Area, int Stage, int Difficulty = 0)
{
    /// <summary>The other player whose unit helps; null for none.</summary>
    public StageParty.Other? Ally { get; init; }

    /// <summary>Whether the ally is a friend, whose unit the player leads. A stranger's unit acts by itself.</summary>
    public bool AllyIsFriend { get; init; }

    /// <summary>Whether the team fights below its level, for a bonus.</summary>
    public bool LowersLevels { get; init; }

    /// <summary>
    /// Whether the computer plays for the player from the start. It costs a lunch, so only a switch that the player sees may set it.
    /// </summary>
    public bool PlaysItself { get; init; }

    /// <summary>Whether the computer has led the company through the last wave, and goes on.</summary>
    public bool PlaysOn { get; init; }

    /// <summary>The action points that the player has been shown; null where no page names them.</summary>
    [JsonIgnore]
    public int? Price { get; init; }

    /// <summary>The page of the lobby to open afterwards; "" for the home page.</summary>
    public string WayBack { get; init; } = "";

    /// <summary>The state carried over from the last wave; null in a single battle and in the first wave.</summary>
    public ContinuousQuestObject? Waves { get; init; }

    /// <summary>The rewards of the waves won so far.</summary>
    public BattleGains? WaveGains { get; init; }

    /// <summary>The caption of the question whether to give the battle up.</summary>
    [JsonIgnore]
    public string RetreatWords => WaveGains is null ? Kind.RetreatWords : "RetreatMsg_waves";

    /// <summary>Keeps a multiplayer battle the same on all machines; null for a single player.</summary>
    [JsonIgnore]
    public MultiplayController? Shared { get; init; }

    public QuestObject? FindQuest() => QuestObject.GetQuestObject(Stage, Area);
}
