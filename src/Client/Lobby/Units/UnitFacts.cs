using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The details that the cards of a team show for all members.</summary>
public enum TeamView
{
    Faces,
    Values,
    Skills,
}

/// <summary>An overlay on a unit's card, for comparing the members of a team. On small cards, skills have no names.</summary>
public sealed class UnitFacts : GlassPanel
{
    /// <summary>The captions of all views, in their order.</summary>
    public static readonly string[] Views = ["Team_faces", "UnitValues_battle", "Arms_skills"];

    private const int MostSkills = 3;
    private const float NameRoom = 46, Rim = 5, SmallWidth = 90;

    private readonly IconLabel[] values = new IconLabel[4];
    private readonly (GoodsFrame Picture, Label Name)[] skills = new (GoodsFrame, Label)[MostSkills];
    private readonly bool isSmall;

    public UnitFacts(float width, float height)
    {
        (Name, Touchable, Width, Height, isSmall) = ("facts", false, width, height, width < SmallWidth);
        float line = isSmall ? 19 : 23, start = isSmall ? 31 : 30, skillHeight = isSmall ? 28 : 38, icon = isSmall ? 26 : 24;
        for (int i = 0; i < values.Length; i++)
            Children.Add(values[i] = new IconLabel
            {
                Icon = Abilities.Basic[i].Icon, IconColor = Palette.Brass, IconSize = isSmall ? 15 : 20, Pivot = Pivot.Left,
                Style = Lettering.Strong.At(isSmall ? 15 : 17).In(Palette.Paper),
                Width = Width / 2 + start - 4, Position = new Vector2(-start, (1.5f - i) * line),
            });
        for (int i = 0; i < MostSkills; i++)
        {
            float y = (1 - i) * skillHeight;
            skills[i] = (
                new GoodsFrame { Width = icon, Height = icon, Position = new Vector2(isSmall ? 0 : 3 + (icon - Width) / 2, y) },
                new Label
                {
                    Style = Lettering.Small.At(12).In(Palette.Paper) with { LineHeight = 1 }, Width = Math.Max(1, Width - icon - 8),
                    Height = skillHeight - 4, Wraps = true, MaxLines = 2, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(6 + icon - Width / 2, y),
                });
            Children.Add(skills[i].Picture);
            Children.Add(skills[i].Name);
        }
    }

    /// <summary>Covers a card but for its name.</summary>
    public static UnitFacts On(UnitsCard card) => new(card.Width - 2 * Rim, card.Height - NameRoom - Rim)
    {
        Position = new Vector2(0, (NameRoom - Rim) / 2),
    };

    public void Show(ShownUnit? who, TeamView view)
    {
        this.SetShown(who is not null && view != TeamView.Faces);
        if (who is null || view == TeamView.Faces)
            return;
        Support? support = who.Support;
        for (int i = 0; i < values.Length; i++)
        {
            values[i].SetShown(view == TeamView.Values);
            values[i].Text = Written(who.InBattle(Abilities.Basic[i].Value));
            values[i].Color = support?.GainOf(Abilities.Basic[i].Value) > 0 ? Palette.Marigold : Palette.Paper;
        }
        int[] known = [.. who.Skills];
        for (int i = 0; i < MostSkills; i++)
        {
            bool isShown = view == TeamView.Skills && i < known.Length;
            skills[i].Picture.SetShown(isShown);
            skills[i].Name.SetShown(isShown && !isSmall);
            if (!isShown)
                continue;
            skills[i].Picture.ShowGoods(Goods.Skill(known[i]));
            skills[i].Picture.Brightness = who.HasUsedUp(known[i]) ? SkillSlip.UsedUp : 1;
            skills[i].Name.Text = SkillDetails.NameOf(known[i], who);
        }
    }

    protected override void Paint(Pen pen)
    {
        // The face below would show through the lines of a small card.
        if (isSmall)
            pen.Fill(Box.Inset(5), Palette.Night.Fade(0.94f));
        base.Paint(pen);
    }
}
