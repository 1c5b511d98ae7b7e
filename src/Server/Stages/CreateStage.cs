using Vellmarch.Server.Guilds;

namespace Vellmarch.Server.Stages;

public sealed class CreateStage(Requests.CreateStage asked) : Command
{
    /// <summary>Raids begin for all members at once, and attackers at the castles do not stay for long.</summary>
    public override bool IsUrgent => asked is { roomUID.Length: > 0 } or { region: CastleSoldier.Area };

    public override object Run(Call call)
    {
        // Whoever has lost a battle of several waves with their game still gets what the won ones had hidden.
        call.Player.Give(call.Player.Account.stageCache is { ContinuousWaves.Count: > 0 } left ? left.gainedInvisibleReward ?? [] : []);
        OpenStage open = OpenStage.Begin(call, KindOf(call));
        return call.Player.Account.stageCache = BattleMode.Of(open).Open(call, asked, open);
    }

    private BattleKind KindOf(Call call) => asked switch
    {
        { roomUID.Length: > 0 } => BattleKind.Raid,
        { legionType: not null } => BattleKind.Legion,
        { isArena: true } => BattleKind.Arena,
        _ when DungeonVisit.IsOpen(call, asked.region, asked.questID) => BattleKind.GuildDungeon,
        _ when CastleSoldier.IsOpen(call, asked.region, asked.questID) => BattleKind.GuildWar,
        _ => BattleKind.Quest,
    };
}
