using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Asks how many of a thing go into the furnace, and shows the resulting heat.</summary>
public sealed class MaterialPage() : MessagePage("/material/")
{
    private const float PickerWidth = 380;

    private AmountPicker amount = null!;
    private Thing what = new(Goods.Item(-1));
    private long others;

    /// <param name="owned">The thing, in the number that the player has.</param>
    /// <param name="now">The number already in the furnace.</param>
    /// <param name="others">The heat of everything else in the furnace.</param>
    /// <param name="hottest">The heat from which on nothing better comes. No more things are offered than it takes.</param>
    /// <param name="chosen">Called with the chosen number.</param>
    public static void Open(Thing owned, int now, long others, int hottest, Action<int> chosen) =>
        UIFrameManager.GetOrAddPage<MaterialPage>()?.Ask(owned, now, others, hottest, chosen);

    protected override Widget BuildBody() => new()
    {
        Name = "amount", Height = 74,
        Children =
        {
            (amount = new AmountPicker
            {
                Name = "how many", MostCaption = "Amount_most", Least = 1, Width = PickerWidth, Height = 52, Position = new Vector2(0, 4),
                Changed = _ => ShowHeat(),
            }),
        },
    };

    private void Ask(Thing owned, int now, long others, int hottest, Action<int> chosen)
    {
        (what, this.others) = (owned, others);
        int each = AlchemyPanel.HeatOf(owned), useful = (int)Math.Max(1, (hottest - others + each - 1) / each);
        (amount.Most, amount.Value) = (Math.Min(owned.Amount, Math.Max(useful, now)), Math.Max(1, now));
        Ask(
            owned.Title, Words, ok: now > 0 ? new(Caption.Get("Furnace_out"), () => chosen(0)) : null,
            yes: new(Caption.Get("Furnace_in"), () => chosen(amount.Value)), no: new(Caption.Get("Cancel")));
    }

    private string Words
    {
        get
        {
            long heat = (long)AlchemyPanel.HeatOf(what) * amount.Value;
            return Caption.Get("Furnace_howMany", Written(what.Amount), Written(heat), Written(others + heat));
        }
    }

    private void ShowHeat()
    {
        if (what.Id >= 0)
            UpdateMsg(Words);
    }
}
