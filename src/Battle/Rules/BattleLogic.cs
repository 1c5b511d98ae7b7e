using System.Runtime.CompilerServices;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// The rules of one battle. In all of them A is the unit that acts and B the one it acts on. Forms named with "probe" or
/// "possible" are for previews: what may fail to happen does not count there.
/// </summary>
/// <remarks>
/// Every rule that says "roll" takes one number from <see cref="Dice"/>, in the order in which the steps stand. That order
/// must stay: resumed and shared battles play the same numbers again.
/// </remarks>
public sealed partial class BattleLogic(IBattleData data, IBattleStage stage, Dice dice)
{
    private readonly SideBonuses[] sides = [SideBonuses.None, SideBonuses.None, SideBonuses.None, SideBonuses.None];

    public IBattleData Data { get; } = data;

    public IBattleStage Stage { get; } = stage;

    /// <summary>Replaced when a battle is resumed or shared.</summary>
    public Dice Dice { get; set; } = dice;

    public BattleTables Tables { get; } = data.Tables;

    /// <summary>The hit being resolved, or resolved last, answers another one.</summary>
    public bool isCounterBattle { get; private set; }

    /// <summary>By how much the stage changes all damage.</summary>
    public float StageDamageRatio { get; set; } = 1;

    /// <summary>Counts buffs given; see <see cref="EquippedBuff.applyTime"/>.</summary>
    internal long BuffClock { get; set; }

    /// <summary>Puts guild and legion behind a side.</summary>
    public void SetSide(GameState.Turn side, SideBonuses bonuses) => sides[(int)side] = bonuses;

    /// <summary>What stands behind a team.</summary>
    public SideBonuses GetSide(int team) => team >= 0 && team < sides.Length ? sides[team] : SideBonuses.None;

    /// <summary>A change of health as this stage deals it: scaled, but never lost altogether.</summary>
    public int GetDamageInStage(int damage)
    {
        if (damage == 0)
            return 0;

        var sign = Math.Sign(damage);
        return sign * Math.Max(1, (int)(damage * sign * StageDamageRatio));
    }

    /// <summary>Health regained by a share of the full health.</summary>
    public static int RegenerationCalculator(int maxHP, float rate) => (int)MathF.Round(maxHP * rate);

    /// <summary>Whether a passive effect happens: one roll.</summary>
    internal bool Occurs(PassiveSkill.Effect effect, [CallerMemberName] string caller = "") =>
        Dice.isOccurrence(effect, Stage.mode, caller);

    /// <summary>Whether a passive effect counts in a preview: always, and in this kind of battle.</summary>
    private bool IsSure(PassiveSkill.Effect effect) => !effect.isProb && effect.isAvailableMode(Stage.mode);

    /// <summary>Changes the morale of the unit's own side or of the other one.</summary>
    internal void AddMorale(Unit unit, bool isOwnSide, int morale)
    {
        var isPlayerSide = unit.GetFaction() == Faction.Player == isOwnSide;
        var team = (int)(isPlayerSide ? GameState.Turn.Player : GameState.Turn.Enemy);
        Stage.SetMorale(team, Stage.GetMorale(team) + morale);
    }
}
