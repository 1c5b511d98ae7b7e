using System.Collections;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>The marks on buttons behind which something new waits.</summary>
public sealed partial class BaseLobbyMode
{
    private const string SpellFlag = "newSpell", ClubButton = "ClubButton", ClubURL = "/clubpage/", SpellsActivity = "spellbookSkillAmountMul";
    private const int HoursBetweenGifts = 24;

    private SpellPage.SpellPageData? spells;

    /// <summary>The player is a member of the club, and its present of the day is still there.</summary>
    public static bool HasClubGift { get; private set; }

    /// <summary>Looks once at the player's book of spells, and tells when there is something to harvest.</summary>
    private IEnumerator PreGetSpell()
    {
        if (spells is null)
        {
            Reply<GetSpellbook.Book> reply = new();
            yield return Server.AskQuietly(new GetSpellbook(), reply);
            spells = ClientData.Read<SpellPage.SpellPageData>(reply);
        }
        CheckOpenSpellHint();
    }

    public void CheckOpenSpellHint()
    {
        if (ClientData.instance.StaticSpellData is not { } rows || spells?.pages is not { } pages)
            return;
        int ripe = rows.Count(row => SpellPage.SpellProgressInRatio(pages.Find(page => page.id == row.id), row) == 1);
        if (ClientData.instance.GetActivityDataObject(static activity => activity.type == SpellsActivity) is { } activity)
            ripe = ripe * activity.value / 1000;
        ClientFlag.Set(SpellFlag, ripe > 0 ? 0 : 1);
    }

    /// <summary>Members who have not had today's present are led to the club.</summary>
    private void CheckClubHint(UserDataObject account)
    {
        if (ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is not { visiable: true } state)
            return;
        bool isMember = DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime end) && end > ClientData.ServerNow;
        HasClubGift = CanReceiveClub(isMember, account.clubLastGetTime);
        if (HasClubGift && state.active)
            AddURLIntoAutoOpenPageList(ClubURL);
    }

    /// <param name="lastGift">When the last present was taken; "" for never.</param>
    public static bool CanReceiveClub(bool isMember, string? lastGift) =>
        isMember && (!DateTimeTextConverter.TryParse(lastGift, out DateTime taken)
            || (ClientData.ServerNow - taken).TotalHours >= HoursBetweenGifts || taken.Day != ClientData.ServerNow.Day);
}
