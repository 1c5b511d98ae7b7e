using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Data;
using Vellmarch.Skin;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Tells the stories that belong to a stage.</summary>
public sealed partial class SceneController
{
    /// <summary>The player has won here before.</summary>
    private bool IsReplay => ClientData.instance.userData?.IsQuestPass(Visit.Area, Visit.Stage) == true;

    /// <summary>Stories are told with the first victory; after that they can be read by the fire.</summary>
    private IEnumerator RunEventAsyc(string eventName) =>
        IsReplay || !Visit.Kind.TellsStories ? Pause(0) : EventMode.Play(eventName);

    /// <summary>A unit has opened a chest.</summary>
    private void ShowChest(Happening.ChestFound chest)
    {
        ActionCutscene.Spark("FX/GetItem", Field.PlaceOf(chest.Cell) + ActionCutscene.ChestHigh);
        FigureOf(chest.Unit)?.Say(
            Caption.Get(chest.IsLost ? "Battle_chestLost" : "StageOpenedChest"), chest.IsLost ? Palette.Coral : Palette.Gleam);
        SystemSFX.Play(chest.IsLost ? "SFX/System/cancel" : "SFX/System/bell");
        Hud.ShowChests();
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
