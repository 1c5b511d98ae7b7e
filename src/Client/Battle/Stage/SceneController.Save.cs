using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Saves the battle after every order, so that it can be resumed whenever the game is closed.</summary>
public sealed partial class SceneController
{
    /// <summary>The content of a save, besides the number of the stage.</summary>
    /// <param name="Battle">Null for a battle that has not begun yet.</param>
    /// <param name="Stories">The stories to play again.</param>
    private sealed record SavedStage(StageSaveData? Battle, StageVisit Visit, bool IsAuto, bool CanAutoPlay, List<string> Stories);

    /// <summary>The stories of the last order. They are played again after a break, since the player may not have seen them.</summary>
    private List<string> stories;

    private static List<string> StoriesIn(IReadOnlyList<Happening> news) =>
        [.. news.OfType<Happening.StoryDue>().Select(static one => one.Story)];

    private void Save()
    {
        // A victory is always saved, until the server knows of it.
        bool canResume = Visit.Kind.Saves && (Battle.quest.miscFlag & QuestObject.MiscFlag.NoSaveLoad) == 0;
        if (!(canResume || Battle.HasWon) || Opened is not { } stage)
            return;
        Write(stage, new SavedStage(Battle.Save(), Visit, IsAuto, CanAutoPlay, stories));
    }

    /// <summary>
    /// Saves a battle that is about to be paid for, so that the player can still enter it if the game is closed on the way.
    /// </summary>
    internal static void SaveBeforePaying(StageVisit visit, StageCache stage)
    {
        if (visit.Kind.Saves)
            Write(stage, new SavedStage(null, visit, IsAuto: false, CanAutoPlay: false, []));
    }

    private static void Write(StageCache stage, SavedStage save) =>
        SavedBattle.Write($"{stage.id}\n{Json.Write(save)}");

    private static SceneController? Resume(StageMode mode, ClientBattleData data, string text)
    {
        try
        {
            SavedStage? save = Json.Read<SavedStage>(text);
            StageVisit visit = save?.Visit ?? throw new FormatException("The save is empty.");
            QuestObject quest = visit.FindQuest() ?? throw new FormatException("The stage does not exist any more.");
            QuestPassData.Visit = visit;
            if (save.Battle is null || visit.Waves is { isGoingNextWave: true })
                return Begin(mode, data, visit, quest);
            StageBattle battle = StageBattle.Resume(data, quest, save.Battle);
            // The server has taken this wave as won, but its answer was lost.
            if (ClientData.instance.stageCache is { ContinuousNowNumber: > 1 } next && next.questID != visit.Stage)
            {
                QuestPassData.Visit = visit = AfterWave(visit, battle, next);
                return Begin(mode, data, visit, visit.FindQuest()!);
            }
            List<Happening> again = save.Stories.ConvertAll<Happening>(static story => new Happening.StoryDue(story));
            return new SceneController(mode, visit, battle, again, isResumed: true)
            {
                IsAuto = save.IsAuto, CanAutoPlay = save.CanAutoPlay,
            };
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // A broken save must not stop the player, so it is deleted.
            Log.Error($"The battle could not be resumed: {error.Message}");
            SavedBattle.Forget();
            MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            return null;
        }
    }
}
