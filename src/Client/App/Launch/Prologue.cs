using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.App.Launch;

/// <summary>The stage that is played before there is an account. No server hears of it, and it leads to the title screen.</summary>
public static class Prologue
{
    public const int Area = 0, Stage = 0;

    public static void Begin()
    {
        QuestObject.ForceLoadQuests(Area);
        GlobalStates.tutorial = true;
        (QuestPassData.AreaID, QuestPassData.StageID, QuestPassData.difficulty, QuestPassData.wave) = (Area, Stage, 0, null);
        InitPrefab.GoStageScene();
    }

    public static void Leave()
    {
        GlobalStates.tutorial = false;
        MySceneManager.SwitchScene(MySceneManager.Type.OP);
    }
}
