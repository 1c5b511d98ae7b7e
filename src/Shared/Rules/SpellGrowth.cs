using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How the spells of the book grow: from the moment their last page was added, and again after each harvest.</summary>
public static class SpellGrowth
{
    /// <summary>The kind of activity that raises their yield.</summary>
    public const string BonusActivity = "spellbookSkillAmountMul";

    extension(SpellObject spell)
    {
        public bool IsWhole(SpellPageDatum? found) => found is not null && (spell.pagingCollection ?? []).All(found.collections.Contains);

        /// <summary>Minutes until the harvest; null while pages are missing.</summary>
        public double? MinutesLeft(SpellPageDatum? found, DateTime now)
        {
            if (!spell.IsWhole(found))
                return null;
            // A moment far ahead was written while the server's clock was wrong.
            return DateTimeTextConverter.TryParse(found!.lastUsedTime, out DateTime since) && since < now.AddHours(1)
                ? Math.Clamp(spell.period - (now - since).TotalMinutes, 0, Math.Max(0, spell.period))
                : 0;
        }

        /// <summary>The price in gems of an immediate harvest, with this many minutes left.</summary>
        public int GemsFor(double minutes) => (int)Math.Ceiling(minutes / Math.Max(1, spell.minPerGem));

        /// <summary>How many copies of its skill a harvest brings.</summary>
        /// <param name="bonus">The running activity, if there is one.</param>
        public int YieldWith(ActivityDataObject? bonus) => bonus?.Scale(spell.amount) ?? spell.amount;
    }
}
