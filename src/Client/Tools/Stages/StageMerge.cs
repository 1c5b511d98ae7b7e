using System.Text.Json.Nodes;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>Brings together what has been changed in the editor and what somebody has written into the file meanwhile.</summary>
public static class StageMerge
{
    /// <summary>Values that only mean something together.</summary>
    private static readonly string[][] Together = [["width", "height", "map", "map_element"], ["conditionTypes", "conditions"]];

    /// <summary>Takes over all values that only the file has changed.</summary>
    /// <param name="mine">The stage in the editor.</param>
    /// <param name="known">The stage with which both have begun.</param>
    /// <returns>The keys of the values that both have changed. They stay as they are.</returns>
    public static IReadOnlyList<string> TakeOver(JsonObject mine, JsonObject known, JsonObject file)
    {
        if (StageDraft.TurnsOf(mine) is { } turns && StageDraft.TurnsOf(known) is { } former && StageDraft.TurnsOf(file) == former)
        {
            // The editor has also changed the goals that name the limit. It would do the same with those that stand there now.
            (known, file) = (known.DeepClone().AsObject(), file.DeepClone().AsObject());
            StageDraft.SetTurns(known, turns);
            StageDraft.SetTurns(file, turns);
        }
        List<string> both = [];
        foreach (string[] keys in known.Concat(file).Select(static value => GroupOf(value.Key)).DistinctBy(static keys => keys[0]))
        {
            string[] written = [.. keys.Where(key => !AreSame(known, file, key))];
            if (written.Length == 0 || keys.All(key => AreSame(mine, file, key)))
                continue;
            if (keys.All(key => AreSame(mine, known, key)))
                Array.ForEach(written, key => Copy(file, mine, key));
            else
                both.AddRange(written);
        }
        return both;
    }

    /// <summary>Gives a stage the value that another one has, or takes it out.</summary>
    public static void Copy(JsonObject from, JsonObject to, string key)
    {
        if (from.TryGetPropertyValue(key, out JsonNode? value))
            to[key] = value?.DeepClone();
        else
            to.Remove(key);
    }

    private static string[] GroupOf(string key) => Array.Find(Together, keys => keys.Contains(key)) ?? [key];

    private static bool AreSame(JsonObject one, JsonObject other, string key) =>
        one.ContainsKey(key) == other.ContainsKey(key) && JsonNode.DeepEquals(one[key], other[key]);
}
