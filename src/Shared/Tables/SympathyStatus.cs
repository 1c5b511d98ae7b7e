using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>The bonus of a player's sympathy to one value of the units that it affects.</summary>
public sealed class SympathyStatus
{
    public Property property { get; set; }
    public int value { get; set; }
    public List<SympathyProvider>? providerList { get; set; }
}

public sealed class SympathyProvider
{
    public int unitID { get; set; }
    public int value { get; set; }
}
