using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>Fills rows that show changes of goods or of a unit's values.</summary>
public static class ChangeRows
{
    /// <summary>Shows a payment or a gain: the amount that the player has, and will have.</summary>
    public static void ShowPurse(this ChangeRow row, Goods goods, int change)
    {
        long has = goods.Held, then = has + change;
        row.ShowGoods(goods);
        row.Text = goods.Name;
        (row.Now, row.Then) = (has, then);
        // An amount never falls below zero, so the row tells what is missing.
        row.Missing = then < 0 ? Caption.Get("Need_missing", Written(-then)) : "";
    }

    /// <summary>Shows how another supporter changes a unit's values.</summary>
    public static void Compare(this ChangeRow[] rows, ShownUnit front, UnitObject? now, UnitObject? then) =>
        rows.Compare(value => front.InBattle(value, now), value => front.InBattle(value, then));

    /// <summary>Compares the values of two units, or of one unit before and after a change.</summary>
    public static void Compare(this ChangeRow[] rows, UnitObject? now, UnitObject then) =>
        rows.Compare(value => now?.GetProperty(value), then.GetProperty);

    /// <summary>Compares two values of each property. Without a former one, there is no difference.</summary>
    public static void Compare(this ChangeRow[] rows, Func<Property, int?> now, Func<Property, int> then)
    {
        for (int i = 0; i < rows.Length; i++)
        {
            (Property value, string icon) = Abilities.Basic[i];
            int later = then(value);
            (rows[i].Icon, rows[i].Text) = (icon, Caption.GetUnitProp((int)value));
            (rows[i].Now, rows[i].Then) = (now(value) ?? later, later);
        }
    }
}
