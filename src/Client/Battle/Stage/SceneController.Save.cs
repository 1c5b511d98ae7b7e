using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Writes the battle down after every order, so that it goes on where it was whenever the game is closed.</summary>
public sealed partial class SceneController
{
    private const string BattleSave = "ZQ_TacticsSave";

    private void Save()
    {
        if (ClientData.instance.stageCache?.id is { } stage)
            LocalFileHandler.instance.SaveEnciphered(stage.ToString(CultureInfo.InvariantCulture) + "\n" + Json.Write(Battle.Save()), BattleSave);
    }

    private static void ForgetSave() => LocalFileHandler.instance.SaveEnciphered("", BattleSave);

    private static SceneController? Resume(ClientBattleData data, string text)
    {
        try
        {
            var save = Json.Read<StageSaveData>(text) ?? throw new FormatException("The save is empty.");
            (QuestPassData.areaID, QuestPassData.stageID, QuestPassData.difficulty) = (save.settings.areaID, save.settings.stageID, save.settings.difficulty);
            var quest = QuestObject.GetQuestObject(save.settings.stageID, save.settings.areaID) ?? throw new FormatException("The stage of the save does not exist any more.");
            return new SceneController(StageBattle.Resume(data, quest, save), []);
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // Whatever is wrong with the save, the player gets on without it.
            Log.Error($"The battle could not be resumed: {error.Message}");
            ForgetSave();
            MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
            return null;
        }
    }
}
