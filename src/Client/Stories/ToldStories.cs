using System.Globalization;
using Vellmarch.Client.App.Launch;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Stories;

/// <summary>
/// Tells which scenes the player knows: those of areas and stages that were won, and letters of companions who have come or are devoted, by
/// the account; and the lessons that were told on this device.
/// </summary>
public sealed class ToldStories
{
    private const string Letters = "Gacha/", Lessons = "Tut/";

    private readonly HashSet<string> scenes;

    public ToldStories() => scenes =
    [
        .. QuestGroupObject.GetQuestGroups().Select(static area => area.groupId).Append(PrologueStage.Area)
            .SelectMany(static area => (QuestObject.GetQuestObjects(area) ?? []).SelectMany(stage => OfStage(area, stage))),
        .. QuestGroupObject.GetQuestGroups().Where(static area => HasBeenIn(area.groupId)).Select(static area => area.questEvent)
            .OfType<string>(),
    ];

    /// <summary>Whether the player has cleared a stage of an area, after the area's opening scene.</summary>
    private static bool HasBeenIn(int area) =>
        QuestObject.GetQuestObjects(area)?.Any(stage => ClientData.instance.userData?.IsQuestPass(area, stage.id) == true) == true;

    /// <summary>The scenes before and after a stage, in that order.</summary>
    public static IEnumerable<string> OfStage(int area, QuestObject stage) =>
        area == PrologueStage.Area || ClientData.instance.userData?.IsQuestPass(area, stage.id) == true
            ? (stage.events ?? []).Select(static scene => scene.eventID).Where(static scene => scene != Event.AllyArrives)
            : [];

    public bool Knows(string scene) =>
        scene.StartsWith(Letters, StringComparison.Ordinal) ? KnowsLetter(scene[Letters.Length..])
        : scene.StartsWith(Lessons, StringComparison.Ordinal) ? WasExplained(scene)
        : scenes.Contains(scene) || HasBeenWritten(scene);

    /// <summary>
    /// Whether a devoted companion has written a letter. The device remembers those that were read, since devotion can be wiped away.
    /// </summary>
    public static bool HasBeenWritten(string letter) => !ClientFlag.IsNew(letter)
        || ClientData.Tables.World.Rows<DevotionLetter>().Exists(row => row.story == letter
            && ClientData.instance.userData?.talentList?.Exists(talent => talent.devotionPoint >= row.devotion
                && ClientData.GetUnitData(talent.unitName)?.origID == row.unit) == true);

    /// <summary>Whether a letter is known: "2022_g3" comes from the unit 2022 when its limit has been broken twice.</summary>
    private bool KnowsLetter(string name)
    {
        string[] parts = name.Split("_g");
        return parts.Length == 2 && int.TryParse(parts[0], CultureInfo.InvariantCulture, out int writer)
            && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int number)
            && ClientData.instance.userData?.unitsLibrary?
            .Exists(entry => (ClientData.GetUnitData(entry.id)?.GetPlotID() ?? entry.id) == writer && entry.maxLimit >= number - 1) == true;
    }

    private static bool WasExplained(string lesson) =>
        ClientData.GetMasterData()?.newTutorialActive?.Any(entry => entry.tutorialFileName == lesson
            && !ClientFlag.IsNew(entry.keyName ?? "")) == true;
}
