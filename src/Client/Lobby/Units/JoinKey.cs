namespace Vellmarch.Client.Lobby.Units;

/// <summary>Adds a unit to the end of the selected team, or takes it out.</summary>
public sealed class JoinKey : EnamelButton
{
    private ShownUnit? who;

    public JoinKey() => (Name, Enamel, Clicked) = ("join", Enamel.Gold, JoinOrLeave);

    private static TeamArrangement Team => TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected];

    public void Show(ShownUnit who)
    {
        this.who = who;
        int place = Team.PlaceOf(who.Id);
        Caption = place >= 0 ? "Team_leave" : "Team_join";
        Enabled = place >= 0 ? Team.TakeOut(place).Refusal == "" : Team.FreePlace >= 0;
    }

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
