using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session;

/// <summary>Fetches titles and guild again.</summary>
public static partial class AccountRules
{
    extension(UserDataObject account)
    {
        /// <summary>Fetches the player's progress with each title.</summary>
        /// <param name="failed">Receives the error, in words for the player.</param>
        public IEnumerator UpdateAchievementTitlesSimple(Action<string>? failed = null)
        {
            Reply<List<AchievementTitleStatus>> reply = new();
            yield return Server.AskQuietly(new GetTitleList { UID = account.UID }, reply);
            account.titleStatus = reply.Value ?? account.titleStatus;
            Tell(reply.Refusal, failed);
        }

        /// <summary>Fetches the buildings of the player's guild.</summary>
        /// <param name="failed">Receives the error, in words for the player.</param>
        public IEnumerator UpdateGuildBuildSimple(Action<string>? failed = null)
        {
            if (!account.HasGuild)
                yield break;
            Reply<List<KnightsGuildBuilding>> reply = new();
            yield return Server.AskQuietly(new ListGuildBuild { guildID = account.guildID ?? "" }, reply);
            if (reply.Value is { } buildings)
                ClientData.Guild.Buildings = [.. buildings.OrderBy(static building => building.building_id)];
            Tell(reply.Refusal, failed);
        }

        /// <summary>Fetches the player's guild.</summary>
        /// <param name="failed">Receives the error, in words for the player.</param>
        public IEnumerator UpdateKnightsGuildSimple(Action<string>? failed = null)
        {
            if (string.IsNullOrEmpty(account.guildID))
            {
                account.KnightsGuild = null;
                yield break;
            }
            Reply<List<KnightsGuildObject>> reply = new();
            yield return Server.AskQuietly(new GetGuildList { guildID = account.guildID }, reply);
            if (reply.Value is [var guild, ..])
                account.KnightsGuild = guild;
            else if (reply.IsGood)
            {
                // It was closed since the account was fetched.
                Log.Warning($"guildID:{account.guildID} not found.");
                account.KnightsGuild = null;
            }
            Tell(reply.Refusal, failed);
        }

        public bool HasGuild => account.KnightsGuild is not null || !string.IsNullOrEmpty(account.guildID);
    }

    private static void Tell(Refusal? refusal, Action<string>? failed)
    {
        if (refusal is not null)
            failed?.Invoke(refusal.Caption);
    }
}
