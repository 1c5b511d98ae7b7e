using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>The way from a list of opponents into a round.</summary>
public static class ArenaRoad
{
    /// <summary>Asks whether to attack an opponent, and begins the round. Without rounds, offers more of them.</summary>
    /// <param name="offer">One of today's opponents.</param>
    /// <param name="usesAutoPlay">Whether the computer plays for the player, which costs an item.</param>
    /// <param name="wayBack">The page to open after the round.</param>
    /// <param name="stayed">Called when the round could not begin. The opponents and rounds that the page shows may be outdated.</param>
    public static void EnterArena(ArenaPvPData offer, bool usesAutoPlay, string wayBack, Action stayed)
    {
        ButtonSFX.Open();
        if (ClientData.Arena.myArenaData is not { dailyPKPoint: > 0 })
        {
            UIFrameManager.Open<ArenaPVPCountRecoverPage>();
            return;
        }
        string name = KnownPlayers.GetAvatarFromListWithUID(ClientData.Players.arenaAvatarCache, offer.UID)?.name ?? "";
        int turns = QuestObject.GetQuestObject(offer.questID, offer.areaID)?.MaxTurn ?? 0;
        Message.AskPrice(
            Caption.Get("AskEnterArena_Title"), Caption.Get("AskEnterArena_Msg_HasName", name, $"{turns}"), SetOut);

        void SetOut()
        {
            // Without a lunch there was no choice, and the next battles begin as before.
            if (ClientData.instance.GetItemNum(ItemDataObject.AutoPlay) > 0)
                AutoPlayChoice.Plays = usesAutoPlay;
            CoroutineHub.GetInstance().StartOnce(nameof(ArenaRoad), Go());
        }

        IEnumerator Go()
        {
            StageVisit visit = new(new ArenaStage(offer.UID), offer.areaID, offer.questID)
            {
                WayBack = wayBack, PlaysItself = usesAutoPlay,
            };
            yield return StageRoad.Go(visit);
            if (QuestPassData.Visit != visit)
                stayed();
        }
    }

    /// <summary>Names the levels of both companies if today's opponent has the higher one; otherwise "".</summary>
    public static string AboutStronger(string opponent)
    {
        int own = Opponent.LevelOf(TeamKind.Arena), level = Opponent.Offered.FirstOrDefault(one => one.Player.UID == opponent)?.Level ?? 0;
        return level > own ? Caption.Get("Arena_stronger", $"{level}", $"{own}") : "";
    }
}
