using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>What a companion is good at when it joins: its values in two columns, and its skills, which explain themselves.</summary>
public sealed class CompanionFacts : Widget
{
    private const int MostSkills = 3, Columns = 2;
    private const float RowHeight = 25, Gap = 12, IconSize = 54;

    private readonly ValueRow[] values = new ValueRow[Abilities.Basic.Length];
    private readonly GoodsIcon[] skills = new GoodsIcon[MostSkills];

    public CompanionFacts(float width)
    {
        float column = (width - Gap) / Columns, lines = values.Length / Columns * RowHeight;
        (Width, Height) = (width, lines + Gap + IconSize);
        for (int i = 0; i < values.Length; i++)
            values[i] = new ValueRow
            {
                Width = column, Height = RowHeight, IsStriped = i / Columns % 2 == 0, Icon = Abilities.Basic[i].Icon,
                Text = Caption.Get($"UnitPropShort_{(int)Abilities.Basic[i].Value}"),
                Position = new Vector2((i % Columns - 0.5f) * (column + Gap), Height / 2 - (i / Columns + 0.5f) * RowHeight),
            };
        for (int i = 0; i < MostSkills; i++)
            skills[i] = new GoodsIcon { Name = $"skill {i + 1}", Width = IconSize, Height = IconSize };
        Children.Add(values);
        Children.Add(skills);
    }

    public void Show(ShownUnit who)
    {
        for (int i = 0; i < values.Length; i++)
            values[i].Value = Written(who.GetProperty(Abilities.Basic[i].Value));
        int[] known = [.. who.Skills.Take(MostSkills)];
        skills.Fill(known, (icon, skill, i) =>
        {
            icon.Setup(Goods.Skill(skill), pendant: null);
            icon.Position = new Vector2((i - (known.Length - 1) / 2f) * (IconSize + Gap), (IconSize - Height) / 2);
        });
    }
}
