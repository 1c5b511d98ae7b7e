using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Data;

/// <summary>Asking for the titles and the guild again.</summary>
public static partial class AccountRules
{
    extension(UserDataObject account)
    {
        /// <summary>Asks how far the player is with each title.</summary>
        /// <param name="failed">Is told what went wrong, in words for the player.</param>
        public IEnumerator UpdateAchievementTitlesSimple(Action<string>? failed = null)
        {
            Reply<List<AchievementTitleStatus>> reply = new();
            yield return Server.AskQuietly(new GetTitleList { UID = account.UID }, reply);
            if (IsGood(reply, "getTitleList failed!!!", failed))
                account.titleStatus = ClientData.Read<List<AchievementTitleStatus>>(reply) ?? account.titleStatus;
        }

        /// <summary>Asks for the buildings of the player's guild.</summary>
        /// <param name="failed">Is told what went wrong, in words for the player.</param>
        public IEnumerator UpdateGuildBuildSimple(Action<string>? failed = null)
        {
            if (!account.HasGuild)
                yield break;
            Reply<List<KnightsGuildBuilding>> reply = new();
            yield return Server.AskQuietly(new ListGuildBuild { guildID = account.guildID ?? "" }, reply);
            if (IsGood(reply, "ListGuildBuild failed!!!", failed) && ClientData.Read<List<KnightsGuildBuilding>>(reply) is { } buildings)
                ClientData.instance.guildBuildings = [.. buildings.OrderBy(building => building.building_id)];
        }

        /// <summary>Asks for the player's guild.</summary>
        /// <param name="failed">Is told what went wrong, in words for the player.</param>
        public IEnumerator UpdateKnightsGuildSimple(Action<string>? failed = null)
        {
            if (string.IsNullOrEmpty(account.guildID))
            {
                account.KnightsGuild = null;
                yield break;
            }
            Reply<List<KnightsGuildObject>> reply = new();
            yield return Server.AskQuietly(new GetGuildList { guildID = account.guildID }, reply);
            if (reply.IsFailed)
            {
                Log.Warning("GetGuildList failed!!!");
                failed?.Invoke(Caption.GetOr(reply.Result, reply.Result));
            }
            else if (ClientData.Read<List<KnightsGuildObject>>(reply) is not [var guild, ..])
            {
                Log.Error($"guildID:{account.guildID} not found.");
            }
            else
            {
                account.KnightsGuild = guild;
            }
        }

        public bool HasGuild => account.KnightsGuild is not null || !string.IsNullOrEmpty(account.guildID);
    }

    /// <summary>Some replies are only a word: the caption of what went wrong.</summary>
    private static bool IsGood(ServerResponseObject reply, string failure, Action<string>? failed)
    {
        if (reply.IsFailed)
        {
            Log.Warning(failure);
            failed?.Invoke(Caption.GetOr(reply.Result, reply.Result));
            return false;
        }
        if (!reply.Result.StartsWith("err", StringComparison.Ordinal))
            return true;
        failed?.Invoke(Caption.GetOr(reply.Result, reply.Result));
        return false;
    }
}
