using System.Globalization;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/UnitRace.txt.</summary>
public sealed class Race
{
    public int id { get; set; } = -1;
    public string name { get; set; } = "";

    /// <summary>Whether lists of units can be filtered by it.</summary>
    public bool isShowFilter { get; set; }
}

/// <summary>StaticData/InputConfig.json: how the battle map takes touches. Each value is a decimal number in a text.</summary>
public sealed class InputConfig
{
    /// <summary>Seconds after a press on a button in which the map takes none.</summary>
    public string? buttonFlagDelay { get; set; }

    /// <summary>Seconds between a press on a cell and its effect.</summary>
    public string? cellClickDelay { get; set; }

    /// <summary>The square of the distance from which a press moves the map instead of choosing a cell.</summary>
    public string? panningThres { get; set; }

    /// <summary>Not used.</summary>
    public string? rotateThres { get; set; }

    /// <summary>Reads a number; an invalid text keeps the default.</summary>
    public static float Read(string? value, float usual) =>
        float.TryParse(value, CultureInfo.InvariantCulture, out float number) ? number : usual;
}

/// <summary>A row of StaticData/PlotReview.txt: a story that can be replayed.</summary>
public sealed class PlotReviewDataInfo
{
    // Caption keys.
    public string? classify { get; set; }
    public string? activityName { get; set; }
    public string? storyName { get; set; }

    /// <summary>The scripts, in playing order.</summary>
    public string[]? fileName { get; set; }
}

/// <summary>
/// A letter that a unit writes when its devotion reaches a value, promoted or not; a row of StaticData/DevotionLetters.json.
/// </summary>
/// <param name="story">The scene in which it is read.</param>
public sealed record DevotionLetter(int unit, int devotion, string story);

/// <summary>Settings of the page for fights between guilds.</summary>
public sealed class KnightGVGPageSettings
{
    /// <summary>Not used.</summary>
    public int editTeamTime { get; set; } = 600;

    /// <summary>Its time is that of the war, and its picture, if there is one, covers the land there.</summary>
    public ActivityInfo? banner { get; set; }

    /// <summary>The page of the results; empty for the game's own message.</summary>
    public string? resultWebURL { get; set; }
}

/// <summary>A buff that can be bought for a raid.</summary>
public sealed class RaidBuffObject
{
    public int id { get; set; }

    /// <summary>The beginning of the buff's caption keys.</summary>
    public string? name { get; set; }

    public int price { get; set; }
    public int effectTime { get; set; }
    public int value { get; set; }

    /// <summary>Whether the buff is on sale.</summary>
    public bool Active { get; set; }
}

/// <summary>StaticData/WebImgList.txt: pictures for loading screens, from the internet or from the game's packages.</summary>
public sealed class WebImgList
{
    /// <summary>The folder for them among the player's files.</summary>
    public string? cachePath { get; set; }

    /// <summary>Whether unlisted files in the folder are deleted.</summary>
    public bool purgeDir { get; set; }

    public WebImgListEntry[]? imgs { get; set; }
}

public sealed class WebImgListEntry
{
    public string? url { get; set; }

    /// <summary>Whether it is downloaded again at each start.</summary>
    public bool forceDL { get; set; }
}
