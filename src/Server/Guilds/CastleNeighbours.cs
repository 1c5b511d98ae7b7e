using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Guilds;

/// <summary>
/// The enemy in a war when no other guild is there. Their decisions are worked out when a player asks for the state of the war.
/// </summary>
public static class CastleNeighbours
{
    /// <summary>Seconds between their decisions, and those for which they wait at the gate.</summary>
    private const int Pause = 60, Patience = 100;

    /// <summary>How often of a hundred decisions they attack or mend, and how often they come out against an attacker.</summary>
    private const int Attacks = 30, Mends = 20, ComesOut = 50;

    private const int MostAttacks = 2, Menders = 3;

    /// <summary>The server-controlled guild that is nearest in level.</summary>
    public static KnightsGuildObject FindEnemy(Call call, KnightsGuildObject guild) => call.Tables.OwnRows<NeighbourGuild>()
        .Select(row => call.Work.Find<KnightsGuildObject>(row.id)).OfType<KnightsGuildObject>()
        .Where(other => other.guildID != guild.guildID)
        .MinBy(other => Math.Abs(other.level - guild.level)) ?? throw CastleCommand.Refuse("GVGNoWar");

    /// <summary>Makes all decisions that have become due since the last call.</summary>
    public static void Act(Call call, CastleWar war)
    {
        int side = war.sides.FindIndex(static side => side.members.Count == 0);
        for (; war.acted + Pause <= Math.Min(call.Now.Seconds, war.end); war.acted += Pause)
        {
            if (side >= 0)
                Decide(call, war, side, war.acted + Pause);
        }
    }

    /// <summary>
    /// Decides who comes out against an attacker; "" for nobody. It stays so until the player has fought: turning back at the gate to try
    /// again brings nobody past them.
    /// </summary>
    public static string FindDefender(Call call, CastleWar war, int side)
    {
        int fought = CastleSoldier.Of(call, war).battles;
        if (war.sides[side].members.Count > 0 || Draws.For($"{war.id} {call.UID} {fought}").Next(100) >= ComesOut)
            return "";
        return Nearest(call, war.sides[side]).FirstOrDefault("");
    }

    private static void Decide(Call call, CastleWar war, int side, long time)
    {
        foreach (CastleWar.Attack over in war.attacks.FindAll(attack => attack.side == side && attack.until <= time))
        {
            war.attacks.Remove(over);
            int lost = war.Break(side, CastlePay.Damage(Draws.For($"{war.id} {time}").Next(4)));
            war.Tell(side, ArenaInfoType.AttackEnemyCastleWin, call, over.uid, value: lost, time: time);
        }
        int dice = Draws.For($"{time} {war.id}").Next(100);
        string[] members = [.. Nearest(call, war.sides[side]).Take(2)];
        if (members.Length == 0)
            return;
        string who = members[dice % members.Length];
        if (dice < Attacks && war.attacks.Count(attack => attack.side == side) < MostAttacks)
        {
            war.attacks.Add(new CastleWar.Attack { side = side, uid = who, until = time + Patience });
            war.Tell(side, ArenaInfoType.AttackEnemy, call, who, time: time);
        }
        else if (dice >= 100 - Mends && war.sides[side].wall < CastlePay.Wall)
        {
            int value = Math.Min(CastlePay.Mending(Menders), CastlePay.Wall - war.sides[side].wall);
            war.sides[side].wall += value;
            war.Tell(side, ArenaInfoType.RepairCastle, call, who, value: value, time: time);
        }
    }

    /// <summary>The members, the nearest in level to the player first. Real players among them fight only when they come.</summary>
    private static IEnumerable<string> Nearest(Call call, CastleWar.Side side) =>
        call.FindPlayers((call.Work.Find<GuildHall>(side.guild)?.members ?? []).Where(call.IsNeighbour))
            .OrderBy(member => Math.Abs(member.Level - call.Player.Level)).Select(static member => member.UID);
}
