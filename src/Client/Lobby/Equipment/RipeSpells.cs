using System.Collections;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Marks the way to the book of spells when there is something to harvest.</summary>
public static class RipeSpells
{
    private const string SpellFlag = "newSpell", SpellsActivity = "spellbookSkillAmountMul";

    private static SpellPage.SpellPageData? spells;

    static RipeSpells() => ClientData.AccountForgotten += static () => spells = null;

    /// <summary>Looks once at the player's book.</summary>
    public static IEnumerator Fetch()
    {
        if (spells is null)
        {
            Reply<GetSpellbook.Book> reply = new();
            yield return Server.AskQuietly(new GetSpellbook(), reply);
            spells = ClientData.Read<SpellPage.SpellPageData>(reply);
        }
        Mark();
    }

    public static void Mark()
    {
        if (ClientData.instance.StaticSpellData is not { } rows || spells?.pages is not { } pages)
            return;
        int ripe = rows.Count(row => SpellPage.SpellProgressInRatio(pages.Find(page => page.id == row.id), row) == 1);
        if (ClientData.instance.GetActivityDataObject(static activity => activity.type == SpellsActivity) is { } activity)
            ripe = ripe * activity.value / 1000;
        ClientFlag.Set(SpellFlag, ripe > 0 ? 0 : 1);
    }
}
