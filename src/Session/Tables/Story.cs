using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The life stories of units, one text each.</summary>
public static class Story
{
    public sealed class StoryObject
    {
        public string? name { get; set; }
        public string? info { get; set; }
    }

    /// <summary>A unit's story; both of the player's figures have the same.</summary>
    public static StoryObject? getStoryObject(int UnitId)
    {
        string text = FileManager.LoadText($"StoryDialog/{(UnitId == UnitDataObject.MaleFigure ? UnitDataObject.FemaleFigure : UnitId)}");
        if (text == "")
            return null;
        if (!Json.TryRead(text, out StoryObject? story, out string problem))
            Log.Error($"The story of unit {UnitId} cannot be read: {problem}");
        return story;
    }

    public static string getUnitStory(int UnidId) => getStoryObject(UnidId)?.info ?? "";
}
