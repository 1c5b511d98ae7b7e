using Vellmarch.Client.Ui.Pages;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>Somebody who could be sent out.</summary>
/// <param name="Place">The place in the party, from 1 on; 0 for those who stay.</param>
/// <param name="WhyNot">Why the unit cannot go; "" for those who can.</param>
/// <param name="Helps">The unit brings a bonus on this errand.</param>
public sealed record Candidate(UnitObject Unit, int Place = 0, string WhyNot = "", bool Helps = false);

/// <summary>Chooses who runs an errand. Whatever changes the odds can be read beside the party while it is put together.</summary>
public sealed partial class ExpeditionPrePanel : CloseUpPage
{
    public override string URL => "/expeditionprepare/";

    /// <summary>Called with a unit of the list that was pressed: it joins the party, or leaves it.</summary>
    public Action<int>? SoldierPressed { get; set; }
}
