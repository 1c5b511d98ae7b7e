using System.Text;
using Vellmarch.Server.Chat;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Guilds;

/// <summary>Commands about the war for the castles. A refusal is a failed call with a message that tells clients what to do.</summary>
public abstract class CastleCommand : Command
{
    private const string TeamPrefix = "gt";

    /// <param name="word">The key of the caption that the player reads.</param>
    /// <param name="act">What the client should do, as bits of <see cref="ClientMsgAct"/>.</param>
    internal static Refusal Refuse(string word, int act = ClientMsgAct.ShowMsg) =>
        new(Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(new ClientMsgObject { msg = word, act = act, args = [] }))));

    protected static string Guild(Call call) => GuildCommand.FindOwn(call)?.guildID ?? throw Refuse("error_notInAGuild");

    /// <summary>The war that is going on. Somebody else may have begun it while the player was still looking at the former one.</summary>
    protected static CastleWar War(Call call)
    {
        string guild = Guild(call);
        CastleWar war = CastleWar.Of(call, guild);
        if (!war.IsOn(call))
            throw Refuse("GVGIsOver", ClientMsgAct.ShowMsg | ClientMsgAct.ReloadData);
        war.Welcome(call, war.SideOf(guild));
        return war;
    }

    /// <summary>The units of a team that is ready for an order. One that has come out before goes home.</summary>
    /// <param name="isToMend">Whether the team stays at home. One that waits at the enemy's gate goes on waiting then.</param>
    protected static List<int> ReadyTeam(Call call, CastleWar war, CastleSoldier soldier, string team, bool isToMend = false)
    {
        List<int> units = [.. (TeamOf(call.Player, team) ?? []).Where(static unit => unit >= 0)];
        bool isWaiting = soldier.state == ArenaPlayerState.Attacking;
        if (soldier.hasBegun || (isWaiting && (!isToMend || soldier.HasSent(team, units))))
            throw Refuse("GVGIsBusy");
        if (!isWaiting)
            war.EndOrder(call, call.UID);
        if (soldier.RestOf(call, team, units) > 0)
            throw Refuse("GVGTeamCoolDown");
        if (!team.StartsWith(TeamPrefix, StringComparison.Ordinal) || units.Count == 0)
            throw Refuse("TeamNotExist");
        // Otherwise the team would be refused only at the gate, again and again.
        call.Player.Heed(call.Player.Account.WhyNotSetOut(units));
        return units;
    }

    internal static List<int>? TeamOf(Player player, string team) => player.Account.knightGVGTeam?.GetValueOrDefault(team);

    /// <summary>Sends the stage of a prepared battle along.</summary>
    protected static WebMasterData Wrap(Call call, CastleSoldier soldier) => call.Server.MasterData.Wrap(
        Files.Tables.StagesOf(CastleSoldier.Area),
        Json.Write(call.Tables.Stages(CastleSoldier.Area)
            .ConvertAll(stage => stage.id == soldier.stage ? CastleMode.Field(call, soldier) : stage)));
}

public sealed class EnterGuildArena : CastleCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = GuildCommand.FindOwn(call) ?? throw Refuse("error_notInAGuild");
        CastleWar war = CastleWar.Join(call, guild);
        // What the player did in another war ends here, and a battle that was never reported is lost.
        CastleSoldier.Of(call, war);
        war.attacks.RemoveAll(attack => attack.uid == call.UID);
        war.EndOrder(call, call.UID);
        war.Welcome(call, war.SideOf(guild.guildID!));
        return "ok";
    }
}

public sealed class AskKightsGuildArena(Requests.AskKightsGuildArena asked) : CastleCommand
{
    public override object Run(Call call)
    {
        string guild = Guild(call);
        CastleWar war = CastleWar.Of(call, guild);
        return war.Describe(call, war.SideOf(guild), asked.infoTime ?? 0, asked.chatTime ?? 0);
    }
}

public sealed class AskArenaTeamCoolDown : CastleCommand
{
    public override object Run(Call call)
    {
        CastleWar war = CastleWar.Of(call, Guild(call));
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        // Whoever asks is not in the battle for which a team has come out, so it rests from now on, and others can face the attackers.
        if (soldier is { state: ArenaPlayerState.Facing, hasBegun: false })
            war.EndOrder(call, call.UID);
        Dictionary<string, long> rests = (call.Player.Account.knightGVGTeam ?? [])
            .ToDictionary(static team => team.Key, team => soldier.RestOf(call, team.Key, team.Value));
        return new Requests.AskArenaTeamCoolDown.Answer(rests, call.Now.Seconds);
    }
}

public sealed class AttackEnemyGuild(Requests.AttackEnemyGuild asked) : CastleCommand
{
    /// <summary>Seconds in which the enemy can come out. Neighbours decide at once.</summary>
    internal const long Patience = 20;
    private const long Short = 5;

    public override object Run(Call call)
    {
        CastleWar war = War(call);
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        ReadyTeam(call, war, soldier, asked.team);
        int side = war.SideOf(Guild(call));
        bool isAlone = war.sides[1 - side].members.Count == 0;
        (soldier.state, soldier.team) = (ArenaPlayerState.Attacking, asked.team);
        soldier.company = CastleWar.Company.Of(call.Player, asked.team);
        CastleWar.Attack attack = new()
        {
            side = side, uid = call.UID, company = soldier.company, until = call.Now.Seconds + (isAlone ? Short : Patience),
            faced = CastleNeighbours.FindDefender(call, war, 1 - side),
        };
        // An earlier one may still wait, and a crowd of them would hide the attacks of others.
        war.attacks.RemoveAll(other => other.uid == call.UID);
        war.attacks.Add(attack);
        war.Tell(side, ArenaInfoType.AttackEnemy, call, call.UID);
        return new Requests.AttackEnemyGuild.Answer(soldier.state, attack.until, call.Now.Seconds);
    }
}

public sealed class AskEnterArenaBattle : CastleCommand
{
    public override object Run(Call call)
    {
        CastleWar war = War(call);
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        if (soldier.state != ArenaPlayerState.Attacking)
            return NotYet();
        if (war.attacks.Find(attack => attack.uid == call.UID) is { } attack)
        {
            bool isHumanHere = attack.faced != "" && war.sides[1 - attack.side].members.Contains(attack.faced);
            if (call.Now.IsBefore(attack.until, AttackEnemyGuild.Patience) && !isHumanHere)
                return NotYet();
            war.attacks.Remove(attack);
            (soldier.opponent, soldier.hasBegun) = (attack.faced, false);
            soldier.enemies = isHumanHere ? call.Work.Get<CastleSoldier>(attack.faced).company : null;
            soldier.stage = attack.faced == "" ? CastleSoldier.AtTheGate : CastleSoldier.OnTheBridge;
            if (attack.faced != "" && !isHumanHere)
                war.Tell(1 - attack.side, ArenaInfoType.ToFackAttacker, call, attack.faced, call.UID);
        }
        else if (soldier.stage == 0)
        {
            soldier.state = ArenaPlayerState.None;
            return NotYet();
        }
        return new Requests.AskEnterArenaBattle.Answer(soldier.state, true, CastleSoldier.Area, soldier.stage, Wrap(call, soldier));

        Requests.AskEnterArenaBattle.Answer NotYet() => new(soldier.state, false, 0, 0, null);
    }
}

public sealed class ToFaceGuildAttack(Requests.ToFaceGuildAttack asked) : CastleCommand
{
    /// <summary>Seconds in which a server-controlled team has to be beaten, at the latest at the end of the war.</summary>
    private const long LongestBattle = 15 * 60;

    public override object Run(Call call)
    {
        CastleWar war = War(call);
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        // The battle could not be prepared the first time.
        if (soldier is { state: ArenaPlayerState.Facing, stage: > 0, hasBegun: false } && soldier.team == asked.team)
            return Describe(call, soldier);
        ReadyTeam(call, war, soldier, asked.team);
        int side = war.SideOf(Guild(call));
        CastleWar.Attack attack = war.attacks.Find(attack => attack.side != side && attack.faced == "")
            ?? throw Refuse("GVGCancelAttackLabel", ClientMsgAct.ShowMsg | ClientMsgAct.ResetData);
        attack.faced = call.UID;
        if (war.sides[1 - side].members.Count == 0)
            attack.until = Math.Min(call.Now.Seconds + LongestBattle, war.end);
        (soldier.state, soldier.team) = (ArenaPlayerState.Facing, asked.team);
        soldier.company = CastleWar.Company.Of(call.Player, asked.team);
        (soldier.stage, soldier.opponent, soldier.enemies) = (CastleSoldier.OnTheBridge, attack.uid, attack.company);
        war.Tell(side, ArenaInfoType.ToFackAttacker, call, call.UID, attack.uid);
        return Describe(call, soldier);
    }

    private static Requests.ToFaceGuildAttack.Answer Describe(Call call, CastleSoldier soldier) =>
        new(soldier.state, CastleSoldier.Area, soldier.stage, Wrap(call, soldier));
}

public sealed class RepairCastle(Requests.RepairCastle asked) : CastleCommand
{
    public override object Run(Call call)
    {
        CastleWar war = War(call);
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        List<int> units = ReadyTeam(call, war, soldier, asked.team, isToMend: true);
        int side = war.SideOf(Guild(call)), value = Math.Min(CastlePay.Mending(units.Count), CastlePay.Wall - war.sides[side].wall);
        if (value == 0)
            throw Refuse("GVGWallIsWhole");
        // Only points decide the war, and a company that mends must not rest for nothing.
        war.sides[side].wall += value;
        war.sides[side].score += value;
        soldier.points += value;
        soldier.Tire(call, asked.team, units);
        war.Tell(side, ArenaInfoType.RepairCastle, call, call.UID, value: value);
        return $"{value}";
    }
}

public sealed class ResetArenaTeamCD(Requests.ResetArenaTeamCD asked) : CastleCommand
{
    public override object Run(Call call)
    {
        CastleSoldier soldier = CastleSoldier.Of(call, War(call));
        // A rest that has ended meanwhile costs nothing.
        List<int> units = TeamOf(call.Player, asked.team) ?? [];
        if (soldier.RestOf(call, asked.team, units) > 0)
        {
            if (call.Player.Count(GoodsKind.Item, CastlePay.FreshSocks) < 1)
                throw Refuse("GVGNoSocks");
            call.Player.Take(Goods.Item(CastlePay.FreshSocks));
        }
        soldier.Wake(asked.team, units);
        return "ok";
    }
}

public sealed class SendChat(Requests.SendChat asked) : CastleCommand
{
    private const int Longest = 60;

    /// <summary>Seconds between two lines of a player: a war is short, but one player must not push out what the others say.</summary>
    private const long Pause = 3;

    public override object Run(Call call)
    {
        CastleWar war = War(call);
        int own = war.SideOf(Guild(call));
        string text = PlayerText.Line(asked.text, Longest);
        List<GuildChat> talk = war.sides[own].talk;
        if (text != "")
        {
            CastleSoldier soldier = CastleSoldier.Of(call, war);
            Refusal.Unless(!call.Now.IsBefore(soldier.said + Pause, Pause), PostComment.TooFast);
            soldier.said = call.Now.Seconds;
            talk.Add(new GuildChat { name = call.Player.Avatar.name ?? "", text = text, time = war.NextTime(call.Now.Seconds) });
        }
        talk.RemoveRange(0, Math.Max(0, talk.Count - CastleWar.MostLines));
        return war.Describe(call, own, war.told, asked.chatTime);
    }
}

public sealed class AskArenaBattleResult : CastleCommand
{
    public override object Run(Call call) =>
        CastleSoldier.Of(call, CastleWar.Of(call, Guild(call))).result ?? throw Refuse("GVGNoBattle", 0);
}

public sealed class AskArenaEnd : CastleCommand
{
    public override object Run(Call call)
    {
        string guild = Guild(call);
        CastleWar war = CastleWar.Of(call, guild);
        if (war.IsOn(call))
            throw Refuse("GVGIsOn", ClientMsgAct.ReloadData);
        // The page of the result tells it.
        call.Player.Account.eventQueue?.RemoveAll(static news => news.type == CastleWar.News);
        IEnumerable<string> names = war.sides[war.SideOf(guild)].members.Select(uid => call.FindPlayer(uid)?.Avatar.name).OfType<string>();
        return new Requests.AskArenaEnd.Answer(0, [.. names], CastleSoldier.Of(call, war).standing);
    }
}

public sealed class LeaveGuildArena : CastleCommand
{
    public override object Run(Call call)
    {
        CastleWar war = CastleWar.Of(call, Guild(call));
        CastleSoldier soldier = CastleSoldier.Of(call, war);
        war.attacks.RemoveAll(attack => attack.uid == call.UID);
        if (soldier.state == ArenaPlayerState.Attacking)
            soldier.Return(call);
        return "ok";
    }
}
