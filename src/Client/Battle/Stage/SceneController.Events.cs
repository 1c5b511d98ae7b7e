using Vellmarch.Battle;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Plays the stories of a stage.</summary>
public sealed partial class SceneController
{
    /// <summary>
    /// Whether the player had won this stage when the scene opened. The account may know of the new victory before its story is told.
    /// </summary>
    private readonly bool wasWon;

    /// <summary>Whether the player knows the stage and its stories. The account also knows of a victory that is still to be told.</summary>
    private bool IsReplay => wasWon && counted is null;

    /// <summary>Whether stories are told. Those of a stage that was won before can be read in the list of stages.</summary>
    private bool TellsStories => !IsReplay && Visit.Kind.TellsStories;

    /// <summary>Whether the battle opens with a story that is still to come.</summary>
    internal bool IsAboutToTell => isOpening && TellsStories && opening.Any(static one => one is Happening.StoryDue);

    /// <summary>The stories that follow a victory.</summary>
    internal IEnumerable<string> StoriesAtEnd => counted?.Closing
        ?? (TellsStories ? (Battle.quest.events ?? []).Where(static story => story.onTurn == 0).Select(static story => story.eventID) : []);

    /// <summary>Shows a unit opening a chest.</summary>
    private void ShowChest(Happening.ChestFound chest)
    {
        if (chests.Remove(chest.Cell, out SceneObject? found))
            found?.Destroy();
        FX.Spark("FX/GetItem", Field.PlaceOf(chest.Cell) + ActionCutscene.ChestHigh);
        FigureOf(chest.Unit)?.Say(
            Caption.Get(chest.IsLost ? "Battle_chestLost" : "StageOpenedChest"), chest.IsLost ? Palette.Coral : Palette.Gleam);
        SystemSFX.Play(chest.IsLost ? "SFX/System/cancel" : "SFX/Chest");
        (Hud as OrderHud)?.ShowChests();
    }

    /// <summary>Plays the stories that follow a victory.</summary>
    internal IEnumerator ClearEvent()
    {
        string? opening = Battle.quest.events?.Select(static one => one.eventID).FirstOrDefault(static one => one != Event.AllyArrives);
        foreach (string story in StoriesAtEnd)
            yield return EventMode.Play(story, opening: opening);
        ClosingStories.Forget();
    }
}
