using System.Collections;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Tells the stories that belong to a stage.</summary>
public sealed partial class SceneController
{
    /// <summary>Whoever lets the computer play a stage again does not want to hear its stories again.</summary>
    private IEnumerator RunEventAsyc(string eventName)
    {
        var isKnown = ClientData.instance.userData?.IsQuestPass(QuestPassData.areaID, QuestPassData.stageID) == true;
        return isKnown && IsAuto ? Pause(0) : EventMode.Play(eventName);
    }

    /// <summary>The stories that are told when the stage has been won.</summary>
    private IEnumerator ClearEvent()
    {
        foreach (var story in Battle.quest.events ?? [])
        {
            if (story.onTurn == 0)
                yield return RunEventAsyc(story.eventID);
        }
    }
}
