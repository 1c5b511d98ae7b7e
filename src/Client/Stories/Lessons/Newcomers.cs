namespace Vellmarch.Client.Stories.Lessons;

/// <summary>The lesson about new companions who have no place in a team yet.</summary>
public static class Newcomers
{
    /// <summary>Explains on the team's page how a new unit joins a team.</summary>
    public static void Greet(Component page)
    {
        if (ClientData.instance.userData is { units: { } units } account
            && account.GetTeamList(UserDataObject.Selected) is { Count: > 1 } team
            && units.Exists(unit => unit.vanguard < 0 && !team.Contains(unit.id)))
            Teacher.Explain("Newcomer", page);
    }
}
