using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Writes the battle down after every order, so that it goes on where it was whenever the game is closed.</summary>
public sealed partial class SceneController
{
    /// <summary>What is written down besides the number of the stage.</summary>
    /// <param name="Wave">The chain of waves that the battle belongs to, if any.</param>
    /// <param name="WaveGains">What its earlier waves have brought.</param>
    private sealed record SavedStage(
        StageSaveData Battle, ContinuousQuestObject? Wave, bool IsAuto, bool CanAutoPlay, bool LowersLevels = false, string Ally = "",
        BattleGains? WaveGains = null);

    private void Save()
    {
        if (GlobalStates.tutorial || ClientData.instance.stageCache?.id is not { } stage)
            return;
        var text = Json.Write(new SavedStage(
            Battle.Save(), QuestPassData.wave, IsAuto, CanAutoPlay, QuestPassData.wantDegradateLevel, QuestPassData.allyUID,
            QuestPassData.waveGains));
        SavedBattle.Write(string.Create(CultureInfo.InvariantCulture, $"{stage}\n{text}"));
    }

    private static SceneController? Resume(StageMode mode, ClientBattleData data, string text)
    {
        try
        {
            var save = Json.Read<SavedStage>(text) ?? throw new FormatException("The save is empty.");
            var settings = save.Battle.settings;
            (QuestPassData.AreaID, QuestPassData.StageID, QuestPassData.difficulty, QuestPassData.wave) =
                (settings.areaID, settings.stageID, settings.difficulty, save.Wave);
            (QuestPassData.wantDegradateLevel, QuestPassData.allyUID, QuestPassData.waveGains) =
                (save.LowersLevels, save.Ally, save.WaveGains);
            if (save.Wave is { isGoingNextWave: true } chain)
            {
                QuestPassData.StageID = chain.WaveIndex[chain.QuestNowWave - 1];
                return Begin(mode, data, QuestPassData.Quest!);
            }

            var quest = QuestPassData.Quest ?? throw new FormatException("The stage does not exist any more.");
            return new SceneController(mode, StageBattle.Resume(data, quest, save.Battle), [])
            {
                IsAuto = save.IsAuto, CanAutoPlay = save.CanAutoPlay,
            };
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // Whatever is wrong with the save, the player gets on without it.
            Log.Error($"The battle could not be resumed: {error.Message}");
            SavedBattle.Forget();
            MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            return null;
        }
    }
}
