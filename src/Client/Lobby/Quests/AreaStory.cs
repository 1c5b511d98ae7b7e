using Vellmarch.Client.Stories;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>The opening scenes of areas. Each is played on the player's first visit, and again on request.</summary>
public static class AreaStory
{
    /// <summary>The file with the flags of the scenes that were played.</summary>
    private const string File = "ZQ_QuestFlag";

    private static List<string> Told => ClientData.OfAccount<ToldScenes>().Flags;

    public static bool IsToldIn(QuestGroupObject area) => !string.IsNullOrEmpty(area.questEvent);

    public static void TellOnce(QuestGroupObject area)
    {
        if (string.IsNullOrEmpty(area.questFlag) || Told.Contains(area.questFlag))
            return;
        if (BaseLobbyMode.isInEnterNow)
        {
            // The presents of a new day come first.
            CoroutineHub.GetInstance().StartOnce(area.questFlag, TellLater(area));
            return;
        }
        // Saved first, so that the scene cannot start twice.
        Know([area.questFlag]);
        Tell(area);
    }

    private static IEnumerator TellLater(QuestGroupObject area)
    {
        yield return Wait.UntilPlayer(static () => !BaseLobbyMode.isInEnterNow);
        // Whoever has set out already hears it on the next visit, and not in the middle of a battle.
        if (BaseLobbyMode.instance is { IsRunning: true })
            TellOnce(area);
    }

    /// <summary>Marks all scenes as played, so that they start only on request.</summary>
    public static void KnowAll() =>
        Know(QuestGroupObject.GetQuestGroups().Select(static area => area.questFlag).OfType<string>().Where(static flag => flag != ""));

    private static void Know(IEnumerable<string> flags)
    {
        Told.AddRange(flags.Except(Told).ToList());
        LocalFileHandler.instance.SaveEnciphered(Json.Write(Told), File);
    }

    public static void Tell(QuestGroupObject area, bool isKnown = false)
    {
        if (IsToldIn(area))
            StoryTeller.PlayStory([area.questEvent!], isKnown);
    }

    private sealed class ToldScenes
    {
        public List<string> Flags { get; } = Json.TryRead(LocalFileHandler.instance.Load(File), out List<string>? kept) ? kept : [];
    }
}
