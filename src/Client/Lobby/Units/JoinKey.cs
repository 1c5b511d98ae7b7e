using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Adds a unit to the end of the selected team, or takes it out.</summary>
public sealed class JoinKey : EnamelButton
{
    private ShownUnit? who;

    public JoinKey()
    {
        (Name, Enamel, TakesBack, Clicked) = ("join", Enamel.Gold, true, JoinOrLeave);
        Parts.Add(new Explains(() => WhyNot is { Length: > 0 } why ? new GoodsDetails(who!.Name, "", why) : null));
    }

    private static TeamArrangement Team => TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected];

    public void Show(ShownUnit who)
    {
        this.who = who;
        int place = Team.PlaceOf(who.Id);
        Caption = place >= 0 ? "Team_leave" : "Team_join";
        Enabled = WhyNot == "";
    }

    /// <summary>Why the unit can neither join nor leave; "" if it can.</summary>
    private string WhyNot => who is null || ClientData.instance.userData is not { } account ? ""
        : Team.PlaceOf(who.Id) is >= 0 and int place ? Session.Caption.Get(Team.TakeOut(place).Refusal)
        : Team.FreePlace < 0 ? Session.Caption.Get("Team_full")
        : account.WhyNotFree(who.Id, Duty.Away)?.Words ?? "";

    private void JoinOrLeave()
    {
        if (who is null)
            return;
        ButtonSFX.Ok();
        int place = Team.PlaceOf(who.Id);
        if (place >= 0)
            Companions.TakeOut(TeamKind.Quests, place);
        else
            Companions.Put(TeamKind.Quests, who, Team.FreePlace);
    }
}
