using Vellmarch.Server.Guilds;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Opens a stage for a battle. What can be won there is settled now, so that trying again changes nothing. Which of the ways
/// to fight it is shows by what the client names beside the stage.
/// </summary>
public sealed class CreateStage : Command
{
    public required int region;
    public required int questID;
    public int difficulty;

    /// <summary>Who goes out, by player: the own units, and the one that a friend lends.</summary>
    public Dictionary<string, int[]> userUnits = [];

    /// <summary>The room in which players have met for a raid.</summary>
    public string roomUID = "";

    // A battle of legions: which one goes out, for which mission, and the trap that it lays.
    public LegionMissionType? legionType;
    public int currentLegion;
    public int legionID;
    public int trapID = -1;

    /// <summary>The opponent in a drill or in the arena.</summary>
    public string targetUID = "";

    public bool isArena;

    /// <summary>Clients read the word, and stay on their page.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        OpenStage open = call.Own<OpenStage>();
        open.Begin(KindOf(call));
        return call.Player.Account.stageCache = BattleMode.Of(open).Open(call, this, open);
    }

    private BattleKind KindOf(Call call) => this switch
    {
        { roomUID: not "" } => BattleKind.Raid,
        { legionType: not null } => BattleKind.Legion,
        { isArena: true } => BattleKind.Arena,
        _ when DungeonVisit.IsOpen(call, region, questID) => BattleKind.GuildDungeon,
        _ => BattleKind.Quest,
    };
}
