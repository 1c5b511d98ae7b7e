namespace Vellmarch.Ui.Widgets;

/// <summary>Goods that have to be paid or brought.</summary>
/// <param name="Type">The type of the goods, such as "item".</param>
public sealed record Cost(string Type, int Id, int Amount)
{
    public long Held => Purse.AmountOf(Type, Id);

    public bool IsHeld => Held >= Amount;
}
