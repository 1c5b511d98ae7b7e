using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Shows units on cards, and describes them.</summary>
public static class UnitPortraits
{
    /// <summary>Letters may become so much narrower before a name is cut off.</summary>
    private const float Narrow = 0.82f;

    private static readonly Dictionary<(string Name, float Room), string> Shortened = [];

    /// <summary>Fills a card with a unit; null shows an empty place.</summary>
    public static void Fill(this PortraitCard card, ShownUnit? who)
    {
        card.IsEmpty = who is null;
        if (who is null)
            return;
        card.ShowFace(who.Id, who.Figure);
        (card.UnitName, card.Level, card.Stars) = (ShortName(who.Name, card.Width - 18), who.Level, who.Kind.rare);
        (card.Element, card.Family) = (who.Kind.element, who.Kind.GetCluster());
    }

    public static void Fill(this PortraitCard card, UnitObject? unit) => card.Fill(unit is null ? null : ShownUnit.Of(unit));

    /// <summary>Describes a unit in a few lines: its progress, its values in battle, its abilities and its equipment.</summary>
    public static GoodsDetails About(this ShownUnit who) => who.About(who.Supporter);

    /// <summary>The same with a certain supporter, or with none.</summary>
    public static GoodsDetails About(this ShownUnit who, UnitObject? behind)
    {
        List<string> lines = [];
        string level = "";
        if (who.Unit is { } unit)
        {
            level = Caption.Get("Unit_level", Written(who.Level), Written(unit.GetMaxLv()));
            lines.Add(Caption.Get("About_inBattle", string.Join(
                ", ",
                Abilities.Basic.Select(entry => $"{Caption.GetUnitProp((int)entry.Value)} {Written(who.InBattle(entry.Value, behind))}"))));
            if (unit.GetTemperamentTotal() is > 0 and int tuned)
                lines.Add(Caption.Get("About_tuned", Written(tuned)));
        }
        lines.Add(string.Join(", ", who.Skills.Select(static skill => Caption.Get($"Skill_{skill}"))));
        if (who.Weapon is { } weapon)
            lines.Add(Caption.Get("About_weapon", Goods.Weapon(weapon.id).Name, Written(weapon.lv)));
        lines.Add(who.Kind.GetGrowthWord());
        return new(
            who.Name, Join(Caption.Get($"class_{who.Kind._class}"), level), string.Join('\n', lines.Where(static line => line != "")));

        static string Join(params ReadOnlySpan<string> words) => string.Join(", ", words.ToArray().Where(static word => word != ""));
    }

    /// <summary>Whether units of a kind grow early, evenly or late.</summary>
    private static string GetGrowthWord(this UnitDataObject kind) => kind.GetGrowth() switch
    {
        Growth.Early => Caption.GetOr("Growth_early", Caption.BuiltIn("早熟型", "Learns fast when young")),
        Growth.Late => Caption.GetOr("Growth_late", Caption.BuiltIn("晚成型", "Starts slowly, then catches up")),
        _ => Caption.GetOr("Growth_even", Caption.BuiltIn("平均型", "Learns steadily")),
    };

    /// <summary>Shortens a long name for a card: to its first word, and with dots if that is still too long.</summary>
    private static string ShortName(string name, float room)
    {
        if (!Shortened.TryGetValue((name, room), out string? known))
            Shortened[(name, room)] = known = Shorten(name, room);
        return known;
    }

    private static string Shorten(string name, float room)
    {
        if (Fits(name))
            return name;
        string word = name.Split(' ')[0];
        while (word.Length > 1 && !Fits(word + "..."))
            word = word[..^1];
        return Fits(name.Split(' ')[0]) ? name.Split(' ')[0] : word + "...";

        bool Fits(string text) => Pen.Measure(text, Lettering.Button.At(Lettering.Small.Size)).X * Narrow <= room;
    }
}
