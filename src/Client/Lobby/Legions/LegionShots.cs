using Vellmarch.Client.App;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Pictures of the legions and their war.</summary>
public static class LegionShots
{
    [AddsShots]
    public static void Register()
    {
        Add("legion");
        Add("legion-missions", "see missions");
        Add("legion-drills", "see drills");
        Add("legion-fight", "see missions", "fight 11");
        Add("legion-troops", "barracks");
        Add("legion-train", "barracks", "train 1");
        Add("legion-team", "edit legions");
        Add("legion-commander", "edit legions", "leader");
        Add("legion-formation", "edit legions", "place troops");
        Add("legion-points", "more");
        Add("legion-choose", "to war");
        AddWar("legion-war");
        AddWar("legion-war-building", "building 1");
        AddWar("legion-war-locked", "stronghold 5");
        AddWar("legion-war-field", "field");
        AddWar("legion-traps", "march");
        AddWar("legion-war-items", "items");
        AddWar("legion-war-about", "about");
        AddWar("legion-war-change", "change");
        AddWar("legion-war-brought", "building 1", "bring", "yes");
        AddWar("legion-war-cheered", "items", "use", "yes");
        AddEffect("legion-war-bugle", "FX/War/Bugle");
        AddEffect("legion-war-ladder", "FX/War/Ladder");
        AddWar("legion-home", "retreat", "yes");
        AddWar("legion-team-at-war", "back", "edit legions");
        AddNew("legion-new-team", "edit legions");
        AddNew("legion-new-troops", "barracks");
        AddNew("legion-new-formation", "edit legions", "place troops");
        AddNew("legion-new-war", "to war");
        AddNew("legion-new-stall", "barracks", "unlock 4", "yes");
    }

    private static void Add(string name, params string[] buttons) => Shots.AddPage(name, LegionPanel.AddressOf(""), buttons);

    private static void AddWar(string name, params string[] buttons) =>
        Add(name, ["to war", "legion 0", "legion 1", "confirm", "stronghold 1", .. buttons]);

    /// <summary>Adds a picture of what an item of the war shows when it has worked.</summary>
    private static void AddEffect(string name, string effect) => Shots.Add(name, new Shot(() => ShowEffect(effect))
    {
        IsSeasoned = true, Settle = 0.7f,
    });

    private static IEnumerator ShowEffect(string effect)
    {
        yield return Shots.All["legion-war-items"].Begin();
        ScreenEffect.Play(effect);
    }

    /// <summary>Adds a picture of a player's first visit.</summary>
    private static void AddNew(string name, params string[] buttons) =>
        Shots.Add(name, () => AppShots.OpenPage(static () => UIFrameManager.GoURL(LegionPanel.AddressOf("")), buttons));
}
