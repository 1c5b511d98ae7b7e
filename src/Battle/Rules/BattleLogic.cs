using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// The rules of one battle. In all of them A is the acting unit and B its target. Methods named with "probe" or "possible" are for
/// previews: uncertain effects do not count there.
/// </summary>
/// <remarks>
/// Every rule that says "roll" takes one number from <see cref="Dice"/>, in the order of the steps. That order must stay: resumed and
/// shared battles play the same numbers again.
/// </remarks>
public sealed partial class BattleLogic(IBattleData data, IBattle battle, Dice dice)
{
    private readonly SideBonuses[] sides = [SideBonuses.None, SideBonuses.None, SideBonuses.None, SideBonuses.None];

    public IBattleData Data { get; } = data;

    public IBattle Battle { get; } = battle;

    /// <summary>Replaced when a battle is resumed or shared.</summary>
    public Dice Dice { get; set; } = dice;

    public BattleTables Tables { get; } = data.Tables;

    /// <summary>Whether the current or last hit is a counter.</summary>
    public bool isCounterBattle { get; private set; }

    /// <summary>The stage's factor for all damage.</summary>
    public float StageDamageRatio { get; set; } = 1;

    /// <summary>Counts buffs given; see <see cref="EquippedBuff.applyTime"/>.</summary>
    internal long BuffClock { get; set; }

    /// <summary>Sets the bonuses of a side from its guild and legion.</summary>
    public void SetSide(GameState.Turn side, SideBonuses bonuses) => sides[(int)side] = bonuses;

    /// <summary>The bonuses of a team from its guild and legion.</summary>
    public SideBonuses GetSide(int team) => team >= 0 && team < sides.Length ? sides[team] : SideBonuses.None;

    /// <summary>A change of health scaled by the stage, but never to nothing.</summary>
    public int GetDamageInStage(int damage)
    {
        if (damage == 0)
            return 0;
        int sign = Math.Sign(damage);
        return sign * Math.Max(1, (int)(damage * sign * StageDamageRatio));
    }

    /// <summary>The health regained from a share of the full health.</summary>
    public static int RegenerationCalculator(int maxHP, float rate) => (int)MathF.Round(maxHP * rate);

    /// <summary>Whether a passive effect happens: one roll.</summary>
    internal bool Occurs(PassiveSkill.Effect effect) => Occurs(effect, Dice);

    /// <summary>The same with the dice of a hit, which may be a preview.</summary>
    private bool Occurs(PassiveSkill.Effect effect, Dice dice) => dice.isOccurrence(effect, Battle.mode);

    /// <summary>Changes the morale of the unit's own side or of the other one.</summary>
    internal void AddMorale(Unit unit, bool isOwnSide, int morale)
    {
        bool isPlayerSide = unit.GetFaction() == Faction.Player == isOwnSide;
        int team = (int)(isPlayerSide ? GameState.Turn.Player : GameState.Turn.Enemy);
        Battle.SetMorale(team, Battle.GetMorale(team) + morale);
    }
}
