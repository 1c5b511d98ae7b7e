using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Which company sets out for a stage, and what the player should know of it beforehand.</summary>
public static class SettingOut
{
    /// <summary>
    /// The company to begin with: the selected one, unless it is empty or on watch. Then it is the first that can go, if there is any.
    /// </summary>
    /// <param name="count">The number of companies.</param>
    public static int CompanyOf(TeamKind kind, int count, Predicate<int> isBusy)
    {
        UserDataObject account = ClientData.instance.userData ?? new UserDataObject();
        int selected = kind.Read(account).Current;
        int[] free = [.. Enumerable.Range(0, count).Prepend(selected).Where(company => !isBusy(company))];
        return free.FirstOrDefault(company => kind[account, company].Front.Count > 0, free.FirstOrDefault(selected));
    }

    /// <summary>Tells why a company does not set out, or who has to stay at home; "" if all of them go.</summary>
    /// <param name="reason">What keeps it from the stage; null for nothing.</param>
    public static string NoteOn(TeamArrangement company, QuestObject stage, Hindrance? reason)
    {
        int room = stage.PlacesForTeam;
        if (room == 0)
            return Caption.Get("Deploy_noRoom");
        if (company.Front.Count == 0)
            return Caption.Get("Deploy_nobody");
        if (reason is not null)
            return reason.Words;
        // The ally takes the place of the company's last unit.
        UnitObject? hidden = stage.hasG && room < UserDataObject.TeamPlaces
            ? ClientData.instance.GetUnit(company[UserDataObject.TeamPlaces - 1]) : null;
        return hidden is null ? "" : Caption.Get("Deploy_staysHome", hidden.GetLocalName(), $"{room}");
    }
}
