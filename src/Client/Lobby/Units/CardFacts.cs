using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>What the cards of a team tell about their units.</summary>
public enum CardView
{
    Faces,
    Abilities,
    Skills,
}

/// <summary>The values or the skills of a unit, laid over its small card.</summary>
public sealed class CardFacts : Widget
{
    private const int MostSkills = 4;
    private const float Line = 19, Icon = 30;

    private static readonly Property[] Values = [Property.MaxHP, Property.Attack, Property.MagicPower, Property.Deffence];

    private readonly IconLabel[] lines =
    [
        .. Values.Select(static (value, i) => new IconLabel
        {
            Name = $"{value}", Icon = Abilities.SignOf((int)value), IconColor = Palette.Wheat, IconSize = 15,
            Style = Lettering.Strong.At(15).In(Palette.Paper), Width = 74, Align = new Vector2(0, 0.5f),
            Position = new Vector2(0, (1.5f - i) * Line),
        }),
    ];
    private readonly GoodsFrame[] skills =
    [
        .. Enumerable.Range(0, MostSkills).Select(static i => new GoodsFrame
        {
            Name = $"skill {i}", Width = Icon, Height = Icon, Touchable = false,
            Position = new Vector2((i % 2 - 0.5f) * (Icon + 3), (0.5f - i / 2) * (Icon + 3)),
        }),
    ];

    public CardFacts()
    {
        (Name, Touchable) = ("facts", false);
        Children.Add(lines);
        Children.Add(skills);
    }

    public void Show(UnitObject? unit, CardView view)
    {
        this.SetShown(unit is not null && view != CardView.Faces);
        if (unit is null)
            return;
        int[] known =
        [
            .. (unit.Kind?.fixedSkill ?? []).Concat([unit.skill1, unit.skill2, unit.skill3]).Where(static skill => skill > 0).Distinct(),
        ];
        for (int i = 0; i < lines.Length; i++)
        {
            lines[i].SetShown(view == CardView.Abilities);
            lines[i].Text = Written(unit.GetProperty(Values[i]));
        }
        for (int i = 0; i < skills.Length; i++)
        {
            skills[i].SetShown(view == CardView.Skills && i < known.Length);
            if (i < known.Length)
                skills[i].ShowGoods(Goods.Skill(known[i]));
        }
    }

    protected override void Paint(Pen pen)
    {
        pen.Fill(Box.Inset(5), Palette.Night.Fade(0.94f));
        pen.Sprite("panel.glass", Box);
    }
}
