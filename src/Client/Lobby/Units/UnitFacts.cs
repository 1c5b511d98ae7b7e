using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The details that the cards of a team show for all members.</summary>
public enum TeamView
{
    Faces,
    Values,
    Skills,
}

/// <summary>An overlay on a unit's card, for comparing the members of a team.</summary>
public sealed class UnitFacts : GlassPanel
{
    /// <summary>The captions of all views, in their order.</summary>
    public static readonly string[] Views = ["Team_faces", "Team_values", "Arms_skills"];

    private const int MostSkills = 3;
    private const float NameRoom = 46, Rim = 5, ValueHeight = 23, ValueStart = 30, SkillHeight = 38, IconSize = 24;

    private readonly IconLabel[] values = new IconLabel[4];
    private readonly (GoodsFrame Picture, Label Name)[] skills = new (GoodsFrame, Label)[MostSkills];

    public UnitFacts(UnitsCard card)
    {
        (Name, Touchable) = ("facts", false);
        (Width, Height, Position) = (card.Width - 2 * Rim, card.Height - NameRoom - Rim, new Vector2(0, (NameRoom - Rim) / 2));
        for (int i = 0; i < values.Length; i++)
            Children.Add(values[i] = new IconLabel
            {
                Icon = Abilities.Basic[i].Icon, IconColor = Palette.Brass, Style = Lettering.Strong.In(Palette.Paper), Pivot = Pivot.Left,
                Width = Width / 2 + ValueStart - 4, Position = new Vector2(-ValueStart, (1.5f - i) * ValueHeight),
            });
        for (int i = 0; i < MostSkills; i++)
        {
            float y = (1 - i) * SkillHeight;
            skills[i] = (
                new GoodsFrame { Width = IconSize, Height = IconSize, Position = new Vector2(3 + (IconSize - Width) / 2, y) },
                new Label
                {
                    Style = Lettering.Small.At(12).In(Palette.Paper) with { LineHeight = 1 }, Width = Width - IconSize - 8,
                    Height = SkillHeight - 4, Wraps = true, MaxLines = 2, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(6 + IconSize - Width / 2, y),
                });
            Children.Add(skills[i].Picture);
            Children.Add(skills[i].Name);
        }
    }

    public void Show(ShownUnit? who, TeamView view)
    {
        this.SetShown(who is not null && view != TeamView.Faces);
        if (who is null)
            return;
        Support? support = who.Support;
        for (int i = 0; i < values.Length; i++)
        {
            (int plain, int gain) = (who.GetProperty(Abilities.Basic[i].Value), support?.GainOf(Abilities.Basic[i].Value) ?? 0);
            values[i].SetShown(view == TeamView.Values);
            (values[i].Text, values[i].Color) = (Written(plain + gain), gain > 0 ? Palette.Marigold : Palette.Paper);
        }
        int[] known = [.. who.Skills];
        for (int i = 0; i < MostSkills; i++)
        {
            bool isShown = view == TeamView.Skills && i < known.Length;
            skills[i].Picture.SetShown(isShown);
            skills[i].Name.SetShown(isShown);
            if (!isShown)
                continue;
            skills[i].Picture.ShowGoods(Goods.Skill(known[i]));
            skills[i].Name.Text = Goods.Skill(known[i]).Name;
        }
    }
}
