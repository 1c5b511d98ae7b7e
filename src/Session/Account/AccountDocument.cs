using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session;

/// <summary>Takes over the document of the player's account, with the tables and texts that the server has sent along.</summary>
public static class AccountDocument
{
    /// <returns>Whether it could be read.</returns>
    public static bool Take(string json)
    {
        ClientData data = ClientData.instance;
        if (!Json.TryRead(json, out UserDataObject? account, out string problem))
        {
            Log.Error($"The account cannot be read: {problem}");
            return false;
        }
        if (!data.forceUpdateUserData && data.userData is { } former)
            Complete(account, former);
        data.forceUpdateUserData = false;
        if (string.IsNullOrEmpty(account.guildID))
            ClientData.Guild.Clear();
        TeamCommits.Keep(account);
        data.UserData = account;
        // Rounded up, since the server would not have the point yet if it were asked too early.
        ActionPoints.Remaining = MathF.Max(1, MathF.Ceiling(account.GetMissingAP() * ActionPoints.PointTime));
        ActionPoints.Add(0);
        if (!string.IsNullOrEmpty(account.publicID) && data.LocalDataCache is { } cache && cache.publicID != account.publicID)
        {
            cache.publicID = account.publicID;
            cache.Save();
        }
        foreach (WebMasterData table in account.masterData ?? [])
        {
            if (!TakeStages(table))
                LocalDatabase.AddTable(table);
        }
        if (!string.IsNullOrEmpty(account.langDiff))
            LanguageLoader.GetInstance().UpdateEntries(account.langDiff);
        return true;
    }

    /// <summary>
    /// The server leaves out unchanged parts: they come from the former document, as does the selection of teams. An empty list means that
    /// it was emptied.
    /// </summary>
    private static void Complete(UserDataObject account, UserDataObject former)
    {
        foreach (TeamStore kind in TeamStore.Stores)
        {
            (TeamBook sent, TeamBook known) = (kind.Read(account), kind.Read(former));
            kind.Write(account, new(sent.Teams ?? known.Teams, sent.Supporters ?? known.Supporters, known.Current));
        }

        account.units ??= former.units;
        account.unitsLibrary ??= former.unitsLibrary;
        account.items ??= former.items;
        account.skills ??= former.skills;
        account.skillObjs ??= former.skillObjs;
        account.weapons ??= former.weapons;
        account.equipments ??= former.equipments;
        account.talentList ??= former.talentList;
        account.sympathy ??= former.sympathy;
        account.corpsData ??= former.corpsData;
        account.corpsOfLegion ??= former.corpsOfLegion;
        account.loginExtraRewardList ??= former.loginExtraRewardList;
        account.questInhibitList ??= former.questInhibitList;
    }

    /// <summary>
    /// Takes over the stages of an area, which the server sends along when they are made for one battle. No other table may come that way.
    /// </summary>
    /// <returns>Whether these were stages.</returns>
    public static bool TakeStages(WebMasterData? table)
    {
        if (AreaOf(table?.path) is not { } area || !LocalDatabase.AddTable(table))
            return false;
        QuestObject.ForceLoadQuests(area);
        return true;
    }

    /// <summary>The area whose stages lie in a table; null for all others.</summary>
    private static int? AreaOf(string? path) =>
        int.TryParse(Path.GetFileNameWithoutExtension(path), NumberStyles.None, CultureInfo.InvariantCulture, out int area)
            && path == "StaticData/" + QuestObject.FileOf(area) ? area : null;
}
