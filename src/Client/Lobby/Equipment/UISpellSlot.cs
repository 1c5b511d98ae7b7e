using System.Globalization;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A song of the book, and how far it has grown since it was last harvested.</summary>
public sealed class UISpellSlot : SlotSlip
{
    private const float BarWidth = 130;

    private readonly GlassBar growth;
    private readonly Label progress;

    public UISpellSlot(float width, float height) : base(width, height)
    {
        Room = BarWidth + 20;
        Children.Add(growth = new GlassBar
        {
            Name = "growth", Width = BarWidth, Height = 14, Position = new Vector2(width / 2 - BarWidth / 2 - 20, -11),
        });
        Children.Add(progress = new Label
        {
            Name = "progress", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(width / 2 - 20, 13),
        });
    }

    public static string Words(float ratio) =>
        ratio < 0 ? Caption.Get("Spell_missing")
            : ratio >= 1 ? Caption.Get("Spell_ripe")
            : (ratio * 100).ToString("0.0", CultureInfo.InvariantCulture) + "%";

    public void Show(SpellObject song, bool isChosen)
    {
        Show(
            SlotState.Filled, song.name ?? "", Goods.Skill(song.harvestId).Name,
            new Thing(Goods.Skill(song.harvestId)));
        IsChosen = isChosen;
        float ratio = SpellPage.SpellProgressInRatio(song);
        growth.SetShown(ratio > 0);
        (growth.Value, growth.Liquid) = (Math.Max(0, ratio), ratio >= 1 ? Liquid.Gold : Liquid.Jade);
        int found = SpellPage.GetSpellData(song.id)?.collections.Count ?? 0, all = song.pagingCollection?.Length ?? 0;
        progress.Text = ratio < 0 ? Caption.Get("Spell_lines", Written(found), Written(all)) : Words(ratio);
    }
}
