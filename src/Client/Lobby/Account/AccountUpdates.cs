namespace Vellmarch.Client.Lobby.Account;

/// <summary>Fetches titles and guild again behind the waiting page, and reports errors.</summary>
public static class AccountUpdates
{
    extension(UserDataObject account)
    {
        /// <summary>Fetches the player's progress with each title.</summary>
        /// <param name="closeConnectingPageWhenEnd">False when the caller sends further requests.</param>
        [FixedName]
        public IEnumerator UpdateAchievementTitles(bool closeConnectingPageWhenEnd) =>
            WhileConnecting(account.UpdateAchievementTitlesSimple, closeConnectingPageWhenEnd);

        /// <summary>Fetches the buildings of the player's guild.</summary>
        /// <param name="closeConnectingPageWhenEnd">False when the caller sends further requests.</param>
        [FixedName]
        public IEnumerator UpdateGuildBuild(bool closeConnectingPageWhenEnd)
        {
            if (account.HasGuild)
                yield return WhileConnecting(account.UpdateGuildBuildSimple, closeConnectingPageWhenEnd);
        }

        /// <summary>Fetches the player's guild, without the waiting page.</summary>
        public IEnumerator UpdateKnightsGuild() => account.UpdateKnightsGuildSimple(ShowError);
    }

    private static IEnumerator WhileConnecting(Func<Action<string>, IEnumerator> ask, bool closeWhenEnd)
    {
        string problem = "";
        IDisposable wait = Waiting.Cover();
        try
        {
            yield return ask(text => problem = text);
        }
        finally
        {
            if (closeWhenEnd)
                wait.Dispose();
        }
        if (problem != "")
            ShowError(problem);
    }

    private static void ShowError(string text) => Message.Tell(Caption.Get("Error"), text);
}
