namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Tells how many troops of a legion wait until others have fallen. Neither health nor price of a march counts them.</summary>
public sealed class ReserveLabel : IconLabel
{
    public ReserveLabel() => (Name, Icon) = ("reserves", "AccountClock");

    public void Show(CorpsOfLegionData? legion)
    {
        int waiting = (legion?.corps?.Count ?? 0) - FormationField.Standing;
        this.SetShown(waiting > 0);
        Text = Session.Caption.Get("Legion_reserves", $"{waiting}");
    }
}
