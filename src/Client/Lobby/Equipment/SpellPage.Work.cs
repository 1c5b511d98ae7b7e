using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The data of the spell book and its requests, which go on when the page is closed.</summary>
public sealed partial class SpellPage
{
    /// <summary>The book as last fetched.</summary>
    public static SpellPageData? pageData
    {
        get => ClientData.OfAccount<Book>().Pages;
        internal set => ClientData.OfAccount<Book>().Pages = value;
    }

    /// <summary>Whether an item is a page that one of the songs still lacks.</summary>
    public static bool Lacks(int item) => ClientData.Tables.StaticSpellData?.Any(song =>
        song.pagingCollection?.Contains(item) == true && GetSpellData(song.id)?.collections.Contains(item) != true) == true;

    public static SpellPageDatum? GetSpellData(int id) => pageData?.pages.Find(page => page.id == id);

    /// <returns>The growth from 0, just harvested, to 1, ripe; -1 for a song that does not grow yet.</returns>
    public static float SpellProgressInRatio(SpellObject song) => song.MinutesLeft(GetSpellData(song.id), ClientData.ServerNow) switch
    {
        null => -1,
        0 => 1,
        { } left => (float)(1 - left / song.period),
    };

    private sealed class Book
    {
        public SpellPageData? Pages;
    }

    /// <param name="isAwaited">Whether the player waits for it, since they have changed the book.</param>
    public static IEnumerator Fetch(bool isAwaited = false)
    {
        Reply<SpellPageData> reply = new();
        yield return Server.Do(new GetSpellbook(), reply, isQuiet: !isAwaited);
        pageData = reply.Value ?? pageData;
        RipeSpells.Mark();
    }

    private static void Begin(IEnumerator work) => CoroutineHub.GetInstance().StartRoutine(work);

    private void PutIn(int line)
    {
        if (current?.ItemFor(line) is { } item)
            Begin(PutIn(current, item));
    }

    private IEnumerator PutIn(SpellObject song, int item)
    {
        Reply<string> reply = new();
        yield return Orders.Run(new AddCollection { itemID = item }, reply);
        if (!reply.IsGood)
            yield break;
        SystemSFX.Play("SFX/System/page");
        yield return Fetch(isAwaited: true);
        Show();
        if (song.IsWhole(GetSpellData(song.id)))
        {
            Thing skill = new(Goods.Skill(song.harvestId));
            Triumph.Celebrate(new TriumphLook(
                Caption.Get("Done_song"), Caption.Get("Spell_begins", skill.Title), "Sprout", Palette.Jade, skill));
        }
    }

    private void Harvest()
    {
        if (current is { } song)
            Begin(Harvest(new HarvestSkill { pageID = song.id }));
    }

    private void HarvestAll()
    {
        ButtonSFX.Ok();
        Begin(Harvest(new HarvestSkillAll()));
    }

    private void AskToHurry()
    {
        if (current is not { } song || song.MinutesLeft(GetSpellData(song.id), ClientData.ServerNow) is not { } left)
            return;
        ButtonSFX.Ok();
        int harvest = song.YieldWith(Bonus);
        Message.AskPrice(
            song.name ?? "", Caption.Get("Spell_hurryAsk", Written(song.GemsFor(left))),
            () => Begin(Harvest(new SpeedHarvest { pageID = song.id, atLeast = harvest })));
    }

    private IEnumerator Harvest(Request<SpellResult> order)
    {
        Dictionary<int, int> before = (ClientData.instance.userData?.skills ?? [])
            .ToDictionary(static skill => skill.id, static skill => skill.num);
        Reply<SpellResult> reply = new();
        yield return Orders.Run(order, reply);
        if (reply.Value is not { } result)
            yield break;
        pageData = new SpellPageData(result.pages);
        RipeSpells.Mark();
        Show();
        List<RewardEntry> gained = [];
        foreach (ObjectContainer skill in result.skills)
        {
            int more = skill.num - before.GetValueOrDefault(skill.id);
            if (more > 0)
                gained.Add(new RewardEntry(Goods.Skill(skill.id, more)));
        }
        if (gained.Count == 0)
            Notice.Show(Caption.Get("Spell_nothing"));
        Reveal.Play(gained);
    }
}
