using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>An entry of <see cref="TeamPanel"/>: a unit, and the key that adds it to the team.</summary>
public sealed class UnitInfo : Slip
{
    private const float Left = -272;

    private readonly UnitsCard face;
    private readonly Label unitName, kind, level, health;
    private readonly GlassBar experience;
    private readonly JoinKey join;

    public UnitInfo()
    {
        (Width, Height) = (728, 96);
        Children.Add(face = new UnitsCard { Width = 66, Height = 84, Touchable = false, Position = new Vector2(-318, 0) });
        Children.Add(unitName = Line("name", Lettering.Subheading.In(Palette.Ink), Left, 24, 300));
        Children.Add(kind = Line("kind", Lettering.Small, Left, 0, 300));
        Children.Add(level = Line("level", Lettering.Strong, Left, -24, 140));
        Children.Add(experience = new GlassBar
        {
            Liquid = "gold", Width = 150, Height = 10, Pivot = Pivot.Left, Position = new Vector2(Left + 144, -24),
        });
        Children.Add(health = Line("health", Lettering.Strong, 28, 24, 112));
        Children.Add(join = new JoinKey { Enamel = Enamel.Teal, Width = 206, Height = 50, Position = new Vector2(246, 0) });
    }

    public void Show(ShownUnit who)
    {
        if (who.Unit is not { } unit)
            return;
        face.Show(who);
        (unitName.Text, kind.Text) = (who.Name, Caption.Get($"class_{who.Kind._class}"));
        level.Text = Caption.Get("Unit_level", $"{who.Level}", $"{unit.GetMaxLv()}");
        health.Text = $"{Caption.GetUnitProp((int)Property.MaxHP)} {unit.GetHp(null)}";
        experience.Value = who.Level >= unit.GetMaxLv() ? 1 : unit.GetExpRatio(unit.exp);
        join.Show(who);
    }

    private static Label Line(string name, TextStyle style, float x, float y, float width) =>
        new() { Name = name, Style = style, Width = width, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(x, y) };
}
