using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Stages;

/// <summary>A random event during a battle, such as rain; a row of the table Server/BattleEffects.json.</summary>
public sealed class BattleEffect
{
    public int area;

    /// <summary>The stages that it applies to; if empty, all of the area.</summary>
    public List<int> stages = [];

    /// <summary>Its chance per turn, in thousandths.</summary>
    public int chance;

    /// <summary>The effect; its title and text are captions.</summary>
    public CommitMidBattleEffect effect = new();
}

public sealed class CommitMidBattle(Requests.CommitMidBattle asked) : Command
{
    /// <summary>More than the turns of any battle.</summary>
    private const int MostEvents = 200;

    public override object Run(Call call)
    {
        // Turns that never come would bring as much weather to choose from as anybody likes.
        Refusal.Unless(asked.turn >= 0);
        StageCache? stage = call.Player.Account.stageCache;
        Refusal.Unless(stage?.region == asked.areaID && stage.questID == asked.questID, BattleResult.NoStage);
        if (!BattleResult.Row(call, stage).useServerEffect)
            return new Requests.CommitMidBattleResult("", []);
        OpenStage open = call.Own<OpenStage>();
        // The battle's seed decides, so that asking again brings nothing better.
        Random dice = Draws.For($"weather {open.seed} {asked.turn}");
        List<CommitMidBattleEffect> befalls = call.Tables.OwnRows<BattleEffect>()
            .FindAll(row => row.area == asked.areaID && (row.stages.Count == 0 || row.stages.Contains(asked.questID))
                && dice.Next(1000) < row.chance)
            .ConvertAll(row => Announce(call, row.effect));
        if (befalls.Count > 0 && open.events.Count < MostEvents)
            open.events[asked.turn] = befalls;
        return new Requests.CommitMidBattleResult("", befalls);
    }

    private static CommitMidBattleEffect Announce(Call call, CommitMidBattleEffect effect)
    {
        CommitMidBattleEffect shown = Json.Copy(effect);
        (shown.title, shown.info) = (call.Tables.Caption(effect.title ?? ""), call.Tables.Caption(effect.info ?? ""));
        return shown;
    }
}
