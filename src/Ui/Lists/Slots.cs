namespace Vellmarch.Ui.Lists;

/// <summary>Shows records in widgets that are all there from the start, such as the skills of a unit.</summary>
public static class Slots
{
    /// <summary>Shows a record in each slot, and hides the slots that are left. Records beyond the last slot are left out.</summary>
    public static void Fill<TSlot, TRecord>(
        this IReadOnlyList<TSlot> slots, IReadOnlyList<TRecord> records, Action<TSlot, TRecord> show) where TSlot : Component =>
        slots.Fill(records, (slot, record, _) => show(slot, record));

    /// <param name="show">Is also given the place of the record.</param>
    public static void Fill<TSlot, TRecord>(
        this IReadOnlyList<TSlot> slots, IReadOnlyList<TRecord> records, Action<TSlot, TRecord, int> show) where TSlot : Component
    {
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].SetShown(i < records.Count);
            if (i < records.Count)
                show(slots[i], records[i], i);
        }
    }
}
