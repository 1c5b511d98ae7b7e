using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The unit's supporter, or the unit that it supports, and the bonus. Pointing at the face shows the values in battle.</summary>
public sealed class DefenderStatus : Widget
{
    private const float TextLeft = -62, TextWidth = 184;

    private readonly UnitsCard face;
    private readonly Label title, name, lent;
    private Support? support;

    public DefenderStatus()
    {
        (Width, Height) = (250, 76);
        Children.Add(face = new UnitsCard
        {
            Name = "supporter", Width = 68, Height = 72, Position = new Vector2(-108, 0), Details = () => InFight(support),
        });
        Children.Add(title = Line("title", Lettering.Label, 24));
        Children.Add(name = Line("supporter name", Lettering.Subheading.In(Palette.Ink), 2));
        Children.Add(lent = Line("lent", Lettering.Small.In(Palette.Pine), -22));
    }

    /// <summary>Called when the player presses the face, or its empty place.</summary>
    public Action? Pressed
    {
        init => face.Clicked = value;
    }

    public void Show(ShownUnit who)
    {
        UnitObject? other = who.Supporter ?? who.Front;
        bool isBacking = who.Supporter is null && other is not null;
        support = other is null || who.Unit is not { } unit ? null : isBacking ? new Support(other, unit) : new Support(unit, other);
        face.Show(other is null ? null : ShownUnit.Of(other));
        face.Name = "supporter";
        title.Text = Caption.Get(isBacking ? "Supporter_of" : "Supporter");
        name.Text = other is null ? Caption.Get("Supporter_none") : other.GetLocalName();
        lent.Text = support is null ? ""
            : Caption.Get("Supporter_lends", string.Join(", ", support.Lent.Select(WordsOf)), Written(support.Share));
        lent.Color = support?.IsClose == true ? Palette.Pine : Palette.Umber;
    }

    /// <summary>The values that count in battle, with the supporter's bonus.</summary>
    public static GoodsDetails? InFight(Support? support)
    {
        if (support is not { Front: var front } pair)
            return null;
        IEnumerable<string> lines = Abilities.InBattle.Select(entry =>
        {
            (int value, int gain) = (pair.InBattle(entry.Value), pair.GainOf(entry.Value));
            return $"{Caption.GetUnitProp((int)entry.Value)}: "
                + (gain == 0 ? Written(value) : $"{Written(value)} ({Written(value - gain)} + {Written(gain)})");
        });
        return new(
            Caption.Get("Supporter_inFight", front.GetLocalName()), Caption.Get("Supporter_by", pair.Behind.GetLocalName()),
            string.Join('\n', lines));
    }

    private static string WordsOf((Property Value, int Gain) lent) =>
        Caption.GetUnitProp((int)lent.Value) + (lent.Gain == 0 ? "" : $" +{Written(lent.Gain)}");

    private static Label Line(string name, Engine.Interface.Text.TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = TextWidth, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(TextLeft, y),
    };
}
