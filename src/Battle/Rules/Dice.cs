using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>One roll of a battle.</summary>
/// <param name="Odds">What the result had to stay below; 1000 when that was only worked out afterwards.</param>
public readonly record struct Roll(int Odds, int Value);

/// <summary>
/// The dice of one battle. Every chance in it is one number from the battle's random table, in an order that is part of the rules; a record
/// of the rolls shows where two runs differ.
/// </summary>
public sealed class Dice
{
    private readonly RandomTable? table;

    public Dice(RandomTable table) => this.table = table;

    public Dice(int seed, int size = RandomTable.UsualSize)
        : this(new RandomTable(seed, size))
    {
    }

    private Dice()
    {
    }

    /// <summary>For previews: nothing is drawn, and only certain effects happen, since looking at a battle must not change it.</summary>
    public static Dice OnlyCertain { get; } = new();

    /// <summary>Whether these dice only look: nothing may change then.</summary>
    public bool IsPreview => table is null;

    public RandomTable Table => table ?? throw new InvalidOperationException("Previews have no random table.");

    /// <summary>When set, every roll is added to it.</summary>
    public List<Roll>? Record { get; set; }

    public int GetRandRange(int min, int max) => Draw(min, max, odds: max);

    /// <summary>One roll against odds in per mille.</summary>
    public bool Succeeds(int odds) => Draw(0, 1000, odds) < odds;

    /// <summary>Whether a passive effect happens. The roll is used up even when the effect does not work in this kind of battle.</summary>
    public bool isOccurrence(PassiveSkill.Effect effect, GameMode mode) => Succeeds(effect.occurrence) && effect.isAvailableMode(mode);

    /// <summary>One roll for several effects that add up; none without effects.</summary>
    public bool isOccurrenceBySumProp(EffectQuery effects, GameMode mode) => !effects.IsEmpty && Succeeds(effects.SumOfOdds(mode));

    private int Draw(int min, int max, int odds)
    {
        if (table is null)
            return max - 1;
        int value = table.Range(min, max);
        Record?.Add(new Roll(odds, value));
        return value;
    }
}
