using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>
/// Leads a legion battle: it orders one exchange after the other. The player can pause it, skip the rest, and call the commanders' skills.
/// </summary>
/// <remarks>
/// The battle is already further on while an exchange is shown, so calls wait here and become orders before the next exchange.
/// </remarks>
public sealed class LegionBattleController(SceneController stage, LegionBattle battle) : IStageLeader
{
    private const float RunInTime = 1.6f;

    /// <summary>How often, in percent, a commander shouts before an exchange.</summary>
    private const int ShoutPercent = 34;

    private const int Shouts = 3;

    /// <summary>The places of the commanders whose keys were pressed since the last exchange, in the order of the calls.</summary>
    private readonly List<int> pressed = [];

    public LegionBattle Battle => battle;

    /// <summary>Whether the next exchange waits for the player.</summary>
    public bool isPause { get; private set; }

    /// <summary>Whether the rest of the battle is fought without being shown.</summary>
    public bool isSkip { get; private set; }

    public void Pause() => isPause = true;

    public void Resume() => isPause = false;

    public void Skip() => isSkip = true;

    /// <summary>Whether a commander's skill comes with the next exchange.</summary>
    public bool IsCalled(int place) =>
        battle.LegionSkillIsInRegister(CommanderAt(place), Faction.Player) != pressed.Contains(place);

    /// <summary>Whether keys of commanders were pressed since the last exchange.</summary>
    public bool HasCalls => pressed.Count > 0;

    /// <summary>The Spirit that is left for a commander after what the others will spend.</summary>
    public int SpiritFor(int place) => stage.MoraleOf(GameState.Turn.Player)
        - battle.GetCasters(Faction.Player).Where((_, other) => other != place && IsCalled(other)).Sum(one => battle.CostOf(one.ID));

    /// <summary>Calls the skill of a commander for the next exchange, or cancels the call.</summary>
    /// <returns>Whether that is possible now.</returns>
    public bool Call(int place)
    {
        int commander = CommanderAt(place);
        if (!IsCalled(place)
            && (!battle.CanCastLegionSkill(commander, Faction.Player) || battle.CostOf(commander) > SpiritFor(place)))
            return false;
        if (!pressed.Remove(place))
            pressed.Add(place);
        return true;
    }

    public IEnumerator Decide(List<StageCommand> orders)
    {
        ShowLegions();
        if (isPause)
            stage.Hud.Tell(Caption.Get("LegionBattle_paused"));
        while (isPause && !isSkip)
            yield return null;
        stage.Hud.Tell("");
        if (isSkip)
            yield break;
        orders.AddRange(TakeCalls());
        orders.Add(new StageCommand { type = StageCommand.CommandType.Exchange });
        RandomPlayCV();
    }

    /// <summary>The orders for the keys that were pressed since the last exchange.</summary>
    private List<StageCommand> TakeCalls()
    {
        List<StageCommand> calls =
        [
            .. pressed.Select(place => StageCommand.BakeLegionSkillCommand(place, battle.gameState.TurnCount))
                .Where(call => battle.WhyNot(call) is null),
        ];
        pressed.Clear();
        return calls;
    }

    /// <summary>Fights until one side has won, without showing anything. Whoever was called still comes.</summary>
    public void FinishUnseen()
    {
        TakeCalls().ForEach(call => battle.Do(call));
        while (!battle.IsOver)
            battle.Do(new StageCommand { type = StageCommand.CommandType.Exchange });
    }

    /// <summary>Places both legions behind the field, before anybody sees them.</summary>
    public void LineUp()
    {
        foreach (UnitFigure figure in stage.Figures)
            figure.StepBack();
    }

    /// <summary>Lets both legions run onto the field from its edges.</summary>
    public IEnumerator RunIn()
    {
        ShowLegions();
        foreach (UnitFigure figure in stage.Figures)
            figure.RunIn(RunInTime);
        yield return stage.Hud.Announce(GameState.Turn.Enemy, Caption.Get(battle.quest.name ?? ""), Caption.Get("LegionBattle_begins"));
    }

    /// <summary>Shows the state of both legions.</summary>
    public void ShowLegions()
    {
        if (stage.Hud is not LegionBattleHud hud)
            return;
        hud.ShowHealth();
        hud.ShowSpirit();
    }

    private void RandomPlayCV()
    {
        int[] commanders = [.. battle.Settings.legions[0].commanders.Select(static one => one.ID).Where(static id => id >= 0)];
        if (commanders.Length > 0 && Random.Shared.Next(101) < ShoutPercent)
            CVManager.PlayVoice(commanders[Random.Shared.Next(commanders.Length)], SpeakEvent.beforeAttack, Random.Shared.Next(Shouts));
    }

    private int CommanderAt(int place) => battle.GetCasters(Faction.Player).ElementAtOrDefault(place)?.ID ?? -1;
}
