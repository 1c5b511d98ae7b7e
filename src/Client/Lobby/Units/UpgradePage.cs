using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Studying: the player sets a level or selects books, and sees the result in advance.</summary>
public sealed partial class UpgradePage : GrowthPage
{
    /// <summary>The books, the cheapest first.</summary>
    private static readonly int[] Books = [14, 15, 16];

    private bool isFilling;

    /// <summary>The experience for which books were chosen.</summary>
    private int shownExp;

    public override string URL => "/unitupgradepage/";

    /// <summary>Selects books for a level, the smallest that suffice.</summary>
    public void AimFor(int level)
    {
        int missing = Unit.GetLevelExp(level) - Unit.exp;
        isFilling = true;
        foreach (BookRow book in books)
            book.Clear();
        for (int i = Books.Length - 1; i >= 0; i--)
        {
            int worth = Math.Max(1, ClientData.GetItemData(Books[i])?.basicValue ?? 1), smaller = 0;
            for (int j = 0; j < i; j++)
                smaller += books[j].Held * (ClientData.GetItemData(Books[j])?.basicValue ?? 0);
            // This size must cover all that the smaller books cannot.
            int whole = missing / worth, forced = (Math.Max(0, missing - whole * worth - smaller) + worth - 1) / worth;
            books[i].Picker.Value = Math.Max(0, i == 0 ? (missing + worth - 1) / worth : whole + forced);
            missing -= books[i].Picker.Value * worth;
        }
        target.Value = level;
        isFilling = false;
        ShowResult(isAimed: true);
    }

    protected override void Show(UnitObject unit)
    {
        isFilling = true;
        shownExp = unit.exp;
        for (int i = 0; i < Books.Length; i++)
            books[i].Show(Books[i], ClientData.GetItemData(Books[i])?.basicValue ?? 0);
        // The highest level that all books together allow.
        int farthest = unit.GetLevel(unit.exp + books.Sum(static book => book.Worth));
        (target.Least, target.Most) = (unit.GetLv(), Math.Min(farthest, unit.GetMaxLv()));
        target.Value = unit.GetLv();
        isFilling = false;
        ShowResult();
    }

    /// <summary>Keeps the chosen books until the unit has read some.</summary>
    protected override void Refresh(UnitObject unit)
    {
        if (unit.exp == shownExp)
            AmountPicker.Keep([.. books.Select(static book => book.Picker), target], () => Show(unit));
        else
            Show(unit);
    }

    protected override void Take() => UseOnUnit(Books.Select((book, i) => (book, books[i].Picker.Value)));

    /// <param name="isAimed">Whether the player has named a level. It stays, though the books for it may reach further.</param>
    private void ShowResult(bool isAimed = false)
    {
        if (isFilling)
            return;
        UnitObject unit = Unit;
        int end = unit.GetLevelExp(unit.GetMaxLv());
        isFilling = true;
        BookRow.LeaveOutWaste(books, end - unit.exp);
        int gain = books.Sum(static book => book.Gain), exp = Math.Min(unit.exp + gain, end);
        UnitObject then = Who?.With(exp).Unit ?? unit;
        (int now, int next) = (unit.GetLv(), then.GetLv());
        (levelNow.Text, levelThen.Text) = (Written(now), Written(next));
        arrow.SetShown(next > now);
        levelThen.SetShown(next > now);
        limit.Text = Caption.Get("Growth_limit", Written(unit.GetMaxLv()));
        (way.Value, way.After) = (unit.GetRationalLv(unit.exp) / unit.GetMaxLv(), then.GetRationalLv(exp) / unit.GetMaxLv());
        changes.Compare(unit, then);
        if (!isAimed)
            target.Value = next;
        isFilling = false;
        Commit.Enabled = gain > 0;
        Note.Text = now >= unit.GetMaxLv() ? AboutLimit(unit)
            : gain == 0 ? Caption.Get("Growth_choose")
            : BookRow.Describe(gain, end - unit.exp, unit.GetLevelExp(next + 1) - exp);
    }

    /// <summary>What opens more levels: a key, for kinds that have one, or another companion of the same kind.</summary>
    private static string AboutLimit(UnitObject unit)
    {
        if (unit.limit >= UnitObject.MostLimitBreaks || unit.Kind is not { } kind)
            return Caption.Get("Unit_atLimit");
        return ClientData.Tables.staticItemData?.Exists(item => item.Effect == ItemEffect.BreaksLimit && item.FitsLimitOf(kind)) == true
            ? Caption.Get("Growth_atLimit") : Caption.Get("Growth_atLimitWithoutKey", unit.GetLocalName());
    }
}
