using Vellmarch.Client.Stories;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Some areas begin with a scene. It is told when the player first comes there, and again for whoever asks.</summary>
public static class AreaStory
{
    /// <summary>Keeps the flags of the scenes that were told.</summary>
    private const string File = "ZQ_QuestFlag";

    private static List<string>? told;

    static AreaStory() => Loop.AddReset(static () => told = null);

    private static List<string> Told => told ??= Json.TryRead(LocalFileHandler.instance.Load(File), out List<string>? kept) ? kept : [];

    public static bool IsToldIn(QuestGroupObject area) => !string.IsNullOrEmpty(area.questEvent);

    public static void TellOnce(QuestGroupObject area)
    {
        if (string.IsNullOrEmpty(area.questFlag) || Told.Contains(area.questFlag))
            return;
        // Noted first, so that nothing tells it twice.
        Know([area.questFlag]);
        Tell(area);
    }

    /// <summary>From now on nothing is told unless somebody asks.</summary>
    public static void KnowAll() => Know(QuestGroupObject.GetQuestGroups().Select(static area => area.questFlag).OfType<string>().Where(static flag => flag != ""));

    private static void Know(IEnumerable<string> flags)
    {
        Told.AddRange(flags.Except(Told).ToList());
        LocalFileHandler.instance.SaveEnciphered(Json.Write(Told), File);
    }

    public static void Tell(QuestGroupObject area)
    {
        if (IsToldIn(area))
            StoryTeller.PlayStory([area.questEvent!]);
    }
}
