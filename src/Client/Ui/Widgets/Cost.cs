using Vellmarch.Session.Data;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Something that has to be paid or brought.</summary>
/// <param name="Type">A goods word.</param>
public sealed record Cost(string Type, int Id, int Amount)
{
    public long Held => Purse.AmountOf(Type, Id);

    public bool IsHeld => Held >= Amount;
}
