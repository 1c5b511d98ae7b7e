using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Marks the way to the spell book while there is something to harvest.</summary>
public static class RipeSpells
{
    /// <summary>The flag that is not set while a spell waits to be harvested.</summary>
    public const string Flag = "newSpell";

    /// <summary>Fetches the player's spell book once.</summary>
    public static IEnumerator Fetch()
    {
        if (SpellPage.pageData is null)
            yield return SpellPage.Fetch();
        else
            Mark();
    }

    public static void Mark()
    {
        if (ClientData.Tables.StaticSpellData is not { } songs || SpellPage.pageData is null)
            return;
        ClientFlag.SetNew(Flag, songs.Any(static song => song.active && SpellPage.SpellProgressInRatio(song) >= 1));
    }
}
