using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>Tuning a unit with notes: each raises one value permanently, and costs gold.</summary>
public static class Tuning
{
    public const int MostOfOneNote = 100;

    /// <summary>How many more notes of a kind a unit can take, if it gets no others.</summary>
    public static int RoomFor(TemperamentType note, UnitObject unit, ConstDesignTable constants)
    {
        int had = unit.musicNote?.Find(one => one.id == note).amount ?? 0;
        int left = constants.GetConstValue(ConstDesignTable.ConstID.Temperament_TotalMax) - unit.GetTemperamentTotal();
        return Math.Max(0, Math.Min(MostOfOneNote - had, left));
    }

    /// <summary>The price of some notes in gold.</summary>
    public static int PriceOf(int notes, ConstDesignTable constants) =>
        Math.Max(0, constants.GetConstValue(ConstDesignTable.ConstID.Temperament_ExtraCost)) * notes;
}
