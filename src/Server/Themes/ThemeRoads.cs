using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Themes;

/// <summary>The progress that unlocks a lobby theme; a row of the table Server/Places.json.</summary>
public sealed class ThemeRoad
{
    public int theme { get; set; }

    /// <summary>The areas of which one has to be cleared.</summary>
    public List<int> areas { get; set; } = [];

    /// <summary>The number of stages to clear in the area; 0 for all of them.</summary>
    public int stages { get; set; }
}

/// <summary>Unlocks the lobby themes that a player has earned.</summary>
public static class ThemeRoads
{
    public static void Open(Call call)
    {
        List<MyThemes> own = call.Player.Account.themesState ??= [];
        foreach (ThemeRoad road in call.Tables.OwnRows<ThemeRoad>())
        {
            if (own.Exists(theme => theme.id == road.theme) || !road.areas.Exists(area => IsDone(call, area, road.stages)))
                continue;
            own.Add(new MyThemes { id = road.theme, endTime = "" });
            call.Player.Announce("newPlace", call.Tables.Caption($"themes_{road.theme}"));
        }
    }

    private static bool IsDone(Call call, int area, int stages)
    {
        List<int> all = [.. call.Tables.Stages(area).Select(static stage => stage.id)];
        int cleared = all.Count(stage => call.Player.Account.IsQuestPass(area, stage));
        return cleared >= (stages > 0 ? stages : all.Count);
    }
}
