using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby;

/// <summary>The server leaves out of an account's document what has not changed. That is taken over from the former one.</summary>
public static class AccountMerge
{
    /// <param name="teamUseClient">Teams that the player has edited meanwhile win over the server's copy.</param>
    public static void Complete(UserDataObject account, UserDataObject former, bool teamUseClient)
    {
        if (teamUseClient)
            KeepTeams(account, former);
        account.teamCurrent = former.teamCurrent;
        account.knightGVETeamCurrent = former.knightGVETeamCurrent;
        account.suppressTeamCurrent = former.suppressTeamCurrent;

        account.units ??= former.units;
        account.unitsLibrary ??= former.unitsLibrary;
        account.items ??= former.items;
        account.skills ??= former.skills;
        account.skillObjs ??= former.skillObjs;
        account.weapons ??= former.weapons;
        account.loginExtraRewardList ??= former.loginExtraRewardList;
        account.questInhibitList ??= former.questInhibitList;

        account.equipments = account.equipments is { Count: > 0 } ? account.equipments : former.equipments;
        account.arenaPVPTeam = account.arenaPVPTeam is { Count: > 0 } ? account.arenaPVPTeam : former.arenaPVPTeam;
        account.talentList = account.talentList is { Count: > 0 } ? account.talentList : former.talentList;
        account.sympathy = account.sympathy is { Count: > 0 } ? account.sympathy : former.sympathy;
        account.corpsData = account.corpsData is { Count: > 0 } ? account.corpsData : former.corpsData;
        account.corpsOfLegion = account.corpsOfLegion is { Count: > 0 } ? account.corpsOfLegion : former.corpsOfLegion;
    }

    private static void KeepTeams(UserDataObject account, UserDataObject former)
    {
        account.team = former.team ?? account.team;
        account.subTeam = former.subTeam ?? account.subTeam;
        account.knightGVETeam = former.knightGVETeam ?? account.knightGVETeam;
        account.knightGVESubTeam = former.knightGVESubTeam ?? account.knightGVESubTeam;
        account.arenaPVPTeam = former.arenaPVPTeam ?? account.arenaPVPTeam;
        account.arenaPVPSubTeam = former.arenaPVPSubTeam ?? account.arenaPVPSubTeam;
        account.arenaPVPDefendTeam = former.arenaPVPDefendTeam ?? account.arenaPVPDefendTeam;
        account.arenaPVPDefendSubTeam = former.arenaPVPDefendSubTeam ?? account.arenaPVPDefendSubTeam;
        account.suppressTeam = former.suppressTeam ?? account.suppressTeam;
        account.suppressSubTeam = former.suppressSubTeam ?? account.suppressSubTeam;
    }
}
