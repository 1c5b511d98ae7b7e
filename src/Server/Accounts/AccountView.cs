using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Accounts;

/// <summary>Account documents without unwanted parts and without those that a client may not see.</summary>
public static class AccountView
{
    /// <summary>The clients' names for the parts of a document.</summary>
    private static readonly Dictionary<string, string[]> Parts = new()
    {
        ["Guild"] =
        [
            nameof(UserDataObject.knightGVETeam), nameof(UserDataObject.knightGVESubTeam), nameof(UserDataObject.knightGVGTeam),
            nameof(UserDataObject.knightGVGSubTeam),
        ],
        ["PVP"] =
        [
            nameof(UserDataObject.arenaPVPTeam), nameof(UserDataObject.arenaPVPSubTeam), nameof(UserDataObject.arenaPVPDefendTeam),
            nameof(UserDataObject.arenaPVPDefendSubTeam), nameof(UserDataObject.myArenaData),
        ],
        ["Stage"] =
        [
            nameof(UserDataObject.stageCache), nameof(UserDataObject.questProgress), nameof(UserDataObject.questComplete),
            nameof(UserDataObject.playLogs), nameof(UserDataObject.suppressComplete), nameof(UserDataObject.suppressRewards),
            nameof(UserDataObject.openAreas),
        ],
        ["Item"] = [nameof(UserDataObject.items), nameof(UserDataObject.weapons)],
        ["Team"] =
        [
            nameof(UserDataObject.team), nameof(UserDataObject.subTeam), nameof(UserDataObject.suppressTeam),
            nameof(UserDataObject.suppressSubTeam),
        ],
        ["Units"] =
        [
            nameof(UserDataObject.units), nameof(UserDataObject.unitsLibrary), nameof(UserDataObject.equipments),
            nameof(UserDataObject.talentList), nameof(UserDataObject.sympathy),
        ],
        ["Skills"] = [nameof(UserDataObject.skills), nameof(UserDataObject.skillObjs)],
        ["Gold"] = [nameof(UserDataObject.gold), nameof(UserDataObject.karma)],
        ["Gem"] = [nameof(UserDataObject.gem), nameof(UserDataObject.agem), nameof(UserDataObject.igem)],
        ["Friends"] = [nameof(UserDataObject.friends), nameof(UserDataObject.allyCoolDownSecs)],
        ["Title"] = ["titleStatus"],
    };

    /// <summary>The parts that any player may see.</summary>
    private static readonly HashSet<string> Public =
    [
        nameof(UserDataObject.UID), nameof(UserDataObject.publicID), nameof(UserDataObject.titleID),
        nameof(UserDataObject.lastAPUpdate), nameof(UserDataObject.units), nameof(UserDataObject.equipments),
        nameof(UserDataObject.talentList), nameof(UserDataObject.sympathy), nameof(UserDataObject.skills),
        nameof(UserDataObject.skillObjs), nameof(UserDataObject.team), nameof(UserDataObject.subTeam),
        nameof(UserDataObject.teamCurrent), nameof(UserDataObject.arenaPVPDefendTeam), nameof(UserDataObject.arenaPVPDefendSubTeam),
        nameof(UserDataObject.arenaPVPDefendTeamCurrent), nameof(UserDataObject.myArenaData), nameof(UserDataObject.totalWinCount),
        nameof(UserDataObject.totalDefendWinCount), nameof(UserDataObject.supportFriendUnit), nameof(UserDataObject.displayUnit),
        nameof(UserDataObject.supportUnitskills), nameof(UserDataObject.supportUnitskillsObjs),
        nameof(UserDataObject.supportUnitEquipments),
        nameof(UserDataObject.displayUnitskills), nameof(UserDataObject.displayUnitskillsObjs),
        nameof(UserDataObject.displayUnitEquipments),
        nameof(UserDataObject.raidPoint), nameof(UserDataObject.guildID), nameof(UserDataObject.guildName),
        nameof(UserDataObject.guildJob), nameof(UserDataObject.guildJobLevel), nameof(UserDataObject.guildPoint),
        nameof(UserDataObject.guildActivityPoint), nameof(UserDataObject.selfIntro), nameof(UserDataObject.joinDate),
    ];

    /// <summary>Writes accounts without anything that is not public.</summary>
    private static readonly JsonSerializerOptions PublicParts = new(Json.Options)
    {
        TypeInfoResolver = Json.Options.TypeInfoResolver!.WithAddedModifier(static type =>
        {
            if (type.Type != typeof(UserDataObject))
                return;
            foreach (JsonPropertyInfo property in type.Properties.Where(static property => !Public.Contains(property.Name)).ToArray())
                type.Properties.Remove(property);
        }),
    };

    /// <summary>Names the code that writes views, since they are stored: another build may write them differently.</summary>
    public static string Version { get; } = typeof(AccountView).Module.ModuleVersionId.ToString("N");

    /// <summary>The known ones among some names of parts, always in the same order.</summary>
    public static List<string> Known(List<string> parts) => [.. Parts.Keys.Where(parts.Contains)];

    /// <summary>The player's own document.</summary>
    public static object Own(UserDataObject account, List<string> leftOut) =>
        leftOut.Count == 0 ? account : Without(account, leftOut, Json.Options);

    /// <summary>The parts of an account that another player may see.</summary>
    /// <param name="onlyUsed">Whether to omit skills that no unit carries.</param>
    public static JsonObject Other(UserDataObject account, List<string> leftOut, bool onlyUsed)
    {
        JsonObject view = Without(account, leftOut, PublicParts);
        if (onlyUsed)
        {
            HashSet<int> used = [.. (account.units ?? []).SelectMany(static unit => unit.SkillIds)];
            Keep(view, nameof(UserDataObject.skills), used);
            Keep(view, nameof(UserDataObject.skillObjs), used);
        }
        return view;
    }

    private static JsonObject Without(UserDataObject account, List<string> leftOut, JsonSerializerOptions options)
    {
        JsonObject view = JsonSerializer.SerializeToNode(account, options)!.AsObject();
        foreach (string key in leftOut.SelectMany(static part => Parts.GetValueOrDefault(part, [])))
            view.Remove(key);
        return view;
    }

    private static void Keep(JsonObject view, string key, HashSet<int> ids) =>
        (view[key] as JsonArray)?.RemoveAll(entry => !ids.Contains((int)entry!["id"]!));
}
