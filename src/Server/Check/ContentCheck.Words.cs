using System.Text.RegularExpressions;
using Vellmarch.Server.Themes;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

// Checks the texts that players read.
public sealed partial class ContentCheck
{
    /// <summary>Checks that all captions use the same name for the same thing.</summary>
    private void CheckWords()
    {
        foreach ((string wrong, string right) in Read<Dictionary<string, string>>("Server/Words.json") ?? [])
        {
            Regex word = new($@"\b{Regex.Escape(wrong)}s?\b", char.IsUpper(wrong[0]) ? RegexOptions.None : RegexOptions.IgnoreCase);
            foreach ((string key, string text) in captions)
            {
                // Skips captions that are addresses of pages.
                if (!text.StartsWith('/') && word.IsMatch(text))
                    faults.Add($"caption '{key}': the game says '{right}', not '{wrong}'");
            }
        }
        DateWords dates = new(key => captions.GetValueOrDefault(key) ?? "");
        foreach (string key in DateWords.Forms.Concat(DateWords.Texts).Where(key => captions.ContainsKey(key) && !dates.CanRead(key)))
            faults.Add($"caption '{key}': '{captions[key]}' is no form of a date. Words in it stand between two ', and no ' stands in them");
    }

    private void CheckPlaces()
    {
        Table<ThemesObject> places = Rows<ThemesObject>("ThemesList.txt", static row => row.id);
        foreach (ThemeRoad road in Read<ThemeRoad[]>("Server/Places.json") ?? [])
        {
            places.Needs("Places.json", "place", road.theme);
            foreach (int area in road.areas.Where(area => !stagesOfAreas.ContainsKey(area)))
                faults.Add($"Places.json {road.theme}: there is no area {area}");
        }
    }
}
