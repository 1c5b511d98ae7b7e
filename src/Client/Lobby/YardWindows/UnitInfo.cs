using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of <see cref="TeamPanel"/>: a unit, and the key that adds it to the team.</summary>
public sealed class UnitInfo : Slip
{
    public const float LineWidth = 592, LineHeight = 92;
    private const float Left = -208, Middle = 108;

    private readonly UnitsCard face;
    private readonly Label unitName, kind, level, health;
    private readonly GlassBar experience;
    private readonly JoinKey join;

    public UnitInfo()
    {
        (Width, Height) = (LineWidth, LineHeight);
        Children.Add(face = new UnitsCard { Width = 66, Height = 84, Touchable = false, Position = new Vector2(-252, 0) });
        Children.Add(unitName = Line("name", Lettering.Subheading.In(Palette.Ink), Left, 24, 196));
        Children.Add(kind = Line("kind", Lettering.Small, Left, 0, 196));
        Children.Add(level = Line("level", Lettering.Strong, Left, -24, 122));
        Children.Add(experience = new GlassBar
        {
            Liquid = Liquid.Gold, Width = 180, Height = 10, Pivot = Pivot.Right, Position = new Vector2(Middle, -24),
        });
        Children.Add(health = new Label
        {
            Name = "health", Style = Lettering.Strong, Pivot = Pivot.Right, Position = new Vector2(Middle, 22),
        });
        Children.Add(join = new JoinKey { Enamel = Enamel.Teal, Width = 162, Height = 50, Position = new Vector2(202, 0) });
    }

    public void Show(ShownUnit who)
    {
        if (who.Unit is not { } unit)
            return;
        face.Show(who);
        (unitName.Text, kind.Text) = (who.Name, Caption.Get($"class_{who.Kind._class}"));
        level.Text = Caption.Get("Unit_level", $"{who.Level}", $"{unit.GetMaxLv()}");
        health.Text = $"{Caption.GetUnitProp((int)Property.MaxHP)} {Written(unit.GetHp(null))}";
        experience.Value = unit.GetExpAsRatio();
        join.Show(who);
    }

    private static Label Line(string name, TextStyle style, float x, float y, float width) =>
        new() { Name = name, Style = style, Width = width, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(x, y) };
}
