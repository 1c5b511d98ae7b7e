using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The Hearth Book: songs that yield skills once all their lines have been found.</summary>
public sealed partial class SpellPage : SectionPage
{
    private SpellObject? current;

    public override string URL => "/spellpage/";

    protected override string Lesson => "OpenSpells";

    /// <summary>The book as the server last told it.</summary>
    internal static SpellPageData? Data { get; set; }

    protected override string TitleCaption => "Spell_title";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        spellSlots.Records = [.. ClientData.instance.StaticSpellData ?? Enumerable.Empty<SpellObject>()];
        Open(spellSlots.Records.FirstOrDefault());
    }

    internal static SpellPageDatum? PageOf(int id) => Data?.pages?.Find(page => page.id == id);

    internal void Open(SpellObject? song)
    {
        current = song;
        spellSlots.Refresh();
        int ripe = spellSlots.Records.Count(static spell => SpellProgressInRatio(PageOf(spell.id), spell) >= 1);
        countLabel.Text = Caption.Get("Spell_count", ripe.ToString(CultureInfo.InvariantCulture));
        harvestAll.Enabled = ripe > 0;
        if (song is null)
            return;
        float ratio = SpellProgressInRatio(PageOf(song.id), song);
        songName.Text = song.name ?? "";
        skill.Setup(new CommonlyObject(Thing.Skill, song.harvestId, 1), pendant: null);
        yields.Text = Caption.Get("Spell_yields", song.amount.ToString(CultureInfo.InvariantCulture), ClientData.instance.GetAnyName(Thing.Skill, song.harvestId));
        for (int i = 0; i < MostLines; i++)
        {
            LyricSlots[i].SetShown(i < song.lyrics?.Length);
            if (i >= song.lyrics?.Length)
                continue;
            int lost = Array.IndexOf(song.lostLyrics ?? [], i), item = lost < 0 ? -1 : song.pagingCollection![lost];
            LyricSlots[i].Show(song.lyrics![i], item, item < 0 || PageOf(song.id)?.collections?.Contains(item) == true);
        }
        progresiveBar.Value = Math.Max(0, ratio);
        progresive.Text = ratio is < 0 or >= 1 ? UISpellSlot.Words(ratio) : Caption.Get("Spell_grows", UISpellSlot.Words(ratio), Left(song, ratio));
        harvest.Enabled = ratio >= 1;
        hurry.SetShown(ratio is >= 0 and < 1);
        hurry.Text = Caption.Get("Spell_now", song.GemsFor(song.period * (1 - ratio)).ToString(CultureInfo.InvariantCulture));
    }

    private static string Left(SpellObject song, float ratio)
    {
        TimeSpan left = TimeSpan.FromMinutes(song.period * (1 - ratio));
        return string.Create(CultureInfo.InvariantCulture, $"{(int)left.TotalHours}:{left.Minutes:00}");
    }
}
