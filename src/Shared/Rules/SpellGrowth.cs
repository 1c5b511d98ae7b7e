using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How the spells of the book grow: from the moment in which their last page was put in, and anew after each harvest.</summary>
public static class SpellGrowth
{
    /// <summary>The kind of activity during which they yield more.</summary>
    public const string BonusActivity = "spellbookSkillAmountMul";

    private const int Unchanged = 1000;

    extension(SpellObject spell)
    {
        public bool IsWhole(SpellPageDatum? found) => found is not null && (spell.pagingCollection ?? []).All(found.collections.Contains);

        /// <summary>Minutes until it is ripe; null while pages are missing.</summary>
        public double? MinutesLeft(SpellPageDatum? found, DateTime now)
        {
            if (!spell.IsWhole(found))
                return null;
            return DateTimeTextConverter.TryParse(found!.lastUsedTime, out DateTime since)
                ? Math.Clamp(spell.period - (now - since).TotalMinutes, 0, Math.Max(0, spell.period))
                : 0;
        }

        /// <summary>The gems for which it is ripe at once, with so many minutes left.</summary>
        public int GemsFor(double minutes) => (int)Math.Ceiling(minutes / Math.Max(1, spell.minPerGem));

        /// <summary>How much of its skill a harvest brings.</summary>
        /// <param name="bonus">The running activity, if there is one.</param>
        public int YieldWith(ActivityDataObject? bonus) => (int)((long)spell.amount * (bonus?.value ?? Unchanged) / Unchanged);
    }
}
