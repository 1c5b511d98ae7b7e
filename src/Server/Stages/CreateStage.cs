using Vellmarch.Server.Guilds;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Opens a stage for a battle. What can be won there is settled now, so that trying again changes nothing. Which of the ways
/// to fight it is shows by what the client names beside the stage.
/// </summary>
public sealed class CreateStage(Requests.CreateStage asked) : Command
{
    /// <summary>Clients read the word, and stay on their page.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        OpenStage open = call.Own<OpenStage>();
        open.Begin(KindOf(call));
        return call.Player.Account.stageCache = BattleMode.Of(open).Open(call, asked, open);
    }

    private BattleKind KindOf(Call call) => asked switch
    {
        { roomUID.Length: > 0 } => BattleKind.Raid,
        { legionType: not null } => BattleKind.Legion,
        { isArena: true } => BattleKind.Arena,
        _ when DungeonVisit.IsOpen(call, asked.region, asked.questID) => BattleKind.GuildDungeon,
        _ => BattleKind.Quest,
    };
}
