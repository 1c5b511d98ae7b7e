using System.Text.Json.Serialization;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>One battle that the player goes to. It is written down with the battle.</summary>
/// <param name="Kind">The way to fight.</param>
/// <param name="Area">The area of the stage.</param>
/// <param name="Stage">The stage; in a chain of waves the one that is being fought.</param>
/// <param name="Difficulty">From 0 on.</param>
public sealed record StageVisit(StageKind Kind, int Area, int Stage, int Difficulty = 0)
{
    /// <summary>Another player whose unit comes along; null for nobody.</summary>
    public StageParty.Other? Ally { get; init; }

    /// <summary>The player leads the ally's unit. A stranger's comes by itself.</summary>
    public bool AllyIsFriend { get; init; }

    /// <summary>The company fights below its level, for a bonus.</summary>
    public bool LowersLevels { get; init; }

    /// <summary>The page of the lobby that is open afterwards; "" for the home page.</summary>
    public string WayBack { get; init; } = "";

    /// <summary>What is carried from one wave to the next; null in a single battle and in the first wave.</summary>
    public ContinuousQuestObject? Waves { get; init; }

    /// <summary>What the waves have brought that are won already.</summary>
    public BattleGains? WaveGains { get; init; }

    /// <summary>Keeps the battle the same on the machines of other players; null for a player alone.</summary>
    [JsonIgnore]
    public MultiplayController? Shared { get; init; }

    public QuestObject? FindQuest() => QuestObject.GetQuestObject(Stage, Area);
}
