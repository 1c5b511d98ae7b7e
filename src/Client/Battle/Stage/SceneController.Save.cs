using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Saves the battle after every order, so that it can be resumed whenever the game is closed.</summary>
public sealed partial class SceneController
{
    /// <summary>The stories of the last order. They are played again after a break, since the player may not have seen them.</summary>
    private List<string> stories;

    /// <summary>Whether the battle can be resumed after the game has been closed.</summary>
    internal bool IsKept => Visit.Kind.Saves && (Battle.quest.miscFlag & QuestObject.MiscFlag.NoSaveLoad) == 0;

    private static List<string> StoriesIn(IReadOnlyList<Happening> news) =>
        [.. news.OfType<Happening.StoryDue>().Select(static one => one.Story)];

    /// <param name="gains">The rewards, once the battle is won.</param>
    /// <param name="isGivenUp">Whether the player goes home without a victory.</param>
    internal void Save(BattleGains? gains = null, bool isGivenUp = false)
    {
        // A victory is always saved, until the server knows of it.
        if (!(IsKept || Battle.HasWon) || Opened is not { } stage)
            return;
        SavedBattle.Write(stage.id, new SavedStage(Battle.Save(), Visit, IsAuto, CanAutoPlay, stories)
        {
            Gains = gains, Closing = gains is null ? [] : [.. StoriesAtEnd], IsGivenUp = isGivenUp,
        });
    }

    /// <summary>
    /// Saves a battle that is about to be paid for, so that the player can still enter it if the game is closed on the way.
    /// </summary>
    internal static void SaveBeforePaying(StageVisit visit, StageCache stage)
    {
        if (visit.Kind.Saves)
            SavedBattle.Write(stage.id, new SavedStage(null, visit, IsAuto: false, CanAutoPlay: false, []));
    }

    /// <summary>The report that gives an interrupted battle up as it stands; null if it cannot be resumed any more.</summary>
    internal static BattleResult? GiveUp(SavedStage save)
    {
        try
        {
            if (ClientData.instance.stageCache is not { } open)
                return null;
            // The wave that is open may not have begun yet.
            StageVisit visit = save.Visit with { Stage = open.questID };
            if (visit.FindQuest() is not { } quest)
                return null;
            ClientBattleData data = new(ClientData.instance);
            StageBattle battle = save.Battle is { } left && visit.Stage == save.Visit.Stage && !save.IsBetweenWaves
                ? StageBattle.Resume(data, quest, left)
                : StageBattle.Begin(data, quest, SettingsOf(data, visit, quest), out _);
            return StageReport.Of(battle, visit, open, won: false);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error("The battle could not be resumed to give it up", error);
            return null;
        }
    }

    private static SceneController? Resume(StageMode mode, ClientBattleData data, SavedStage save)
    {
        try
        {
            StageVisit visit = save.Visit;
            QuestObject quest = visit.FindQuest() ?? throw new FormatException("The stage does not exist any more.");
            QuestPassData.Visit = visit;
            // Before the first order, the opening and the choice of automatic play are still to come.
            if (save.Battle is not { stageCommands.Count: > 0 } || save.IsBetweenWaves)
                return Begin(mode, data, visit, quest);
            StageBattle battle = StageBattle.Resume(data, quest, save.Battle);
            // The server has taken this wave as won, but its answer was lost.
            if (ClientData.instance.stageCache is { ContinuousNowNumber: > 1 } next && next.questID != visit.Stage)
            {
                QuestPassData.Visit = visit = AfterWave(visit, battle, next) with { WaveGains = save.Gains?.ToLoot() };
                return Begin(mode, data, visit, visit.FindQuest()!);
            }
            List<Happening> again = save.Stories.ConvertAll<Happening>(static story => new Happening.StoryDue(story));
            return new SceneController(mode, visit, battle, again, isResumed: true)
            {
                IsAuto = save.IsAuto, CanAutoPlay = save.CanAutoPlay,
                counted = ClientData.instance.stageCache is null && save is { IsWon: true, Gains: not null } ? save : null,
            };
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // A broken save must not stop the player, so it is deleted.
            Log.Error("The battle could not be resumed", error);
            SavedBattle.Forget();
            Notice.Show(Caption.Get("ResumeBattleFailed_broken"));
            MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            return null;
        }
    }
}
