using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The Hearth Book: songs that yield skills once all their lines have been found.</summary>
public sealed partial class SpellPage : SectionPage
{
    private const float Breath = 1, LineStep = 46;

    private SpellObject? current;

    public SpellPage() => Parts.Add(new Follows(Topic.Account, Show));

    public override string URL => "/spellpage/";

    protected override string Outlook => "armoury";

    protected override string Lesson => "OpenSpells";

    protected override string TitleCaption => "Spell_title";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        spellSlots.Records =
            [.. (ClientData.Tables.StaticSpellData ?? Enumerable.Empty<SpellObject>()).Where(static song => song.active)];
        current ??= spellSlots.Records.FirstOrDefault();
        StartRoutine("growth", Grow());
    }

    public override void CatchUp()
    {
        base.CatchUp();
        StartRoutine("growth", Grow());
    }

    internal void Open(SpellObject? song)
    {
        current = song;
        Show();
    }

    private IEnumerator Grow()
    {
        yield return Fetch();
        for (Show(); ; ShowGrowth())
            yield return Wait.Seconds(Breath);
    }

    private static ActivityDataObject? Bonus =>
        ClientData.Shops.GetActivityDataObject(static activity => activity.type == SpellGrowth.BonusActivity);

    private void Show()
    {
        if (current is not { } song)
            return;
        songName.Text = song.name ?? "";
        skill.Setup(Goods.Skill(song.harvestId), pendant: null);
        yields.Text = Caption.Get("Spell_yields", Written(song.YieldWith(Bonus)), Goods.Skill(song.harvestId).Name);
        about.Text = Caption.Get($"Skill_Info_{song.harvestId}");
        int lines = Math.Min(LyricSlots.Length, song.lyrics?.Length ?? 0);
        for (int i = 0; i < LyricSlots.Length; i++)
        {
            LyricSlots[i].SetShown(i < lines);
            if (i >= lines)
                continue;
            LyricSlots[i].Position = new Vector2(0, ((lines - 1) / 2f - i) * LineStep);
            LyricSlots[i].Show(song.lyrics![i], song.ItemFor(i), GetSpellData(song.id));
        }
        ShowGrowth();
    }

    /// <summary>Updates what changes with time while the page is open.</summary>
    private void ShowGrowth()
    {
        spellSlots.Refresh();
        int ripe = spellSlots.Records.Count(static song => SpellProgressInRatio(song) >= 1);
        countLabel.Text = Caption.Get("Spell_count", Written(ripe));
        harvestAll.Enabled = ripe > 0;
        if (current is not { } song)
            return;
        float ratio = SpellProgressInRatio(song);
        progresiveBar.SetShown(ratio > 0);
        progresiveBar.Value = Math.Max(0, ratio);
        (harvest.Enabled, progresive.Text) = (ratio >= 1, UISpellSlot.Words(ratio));
        hurry.SetShown(ratio is >= 0 and < 1);
        if (song.MinutesLeft(GetSpellData(song.id), ClientData.ServerNow) is not ({ } left and > 0))
            return;
        int gems = song.GemsFor(left);
        progresive.Text = Caption.Get(
            "Spell_grows", UISpellSlot.Words(ratio), MiscUtilities.FormatTimeSpanStr(TimeSpan.FromMinutes(Math.Ceiling(left))));
        hurry.Enabled = Goods.Gem(gems).IsHeld;
        hurry.Text = Caption.Get(hurry.Enabled ? "Spell_now" : "Spell_tooDear", Written(gems));
    }
}
