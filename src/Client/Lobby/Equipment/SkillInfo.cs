using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A skill in short: what it does, how strong it is, how far it reaches and how long it rests.</summary>
public sealed class SkillInfo : Well
{
    private const int Facts = 3;
    private const float Border = 14;

    private readonly Label name, about;
    private readonly IconLabel[] facts = new IconLabel[Facts];

    public SkillInfo()
    {
        (Width, Height) = (ListAndSheet.TextWidth, 82);
        float left = Border - Width / 2;
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = 200, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(left, 24),
        });
        Children.Add(about = new Label
        {
            Name = "text", Style = Lettering.Body.At(15), Width = Width - 2 * Border, Height = 42, Wraps = true, MaxLines = 2, Pivot = Pivot.TopLeft, Align = new Vector2(0, 1), Position = new Vector2(left, 8),
        });
        for (int i = 0; i < Facts; i++)
            facts[i] = new IconLabel { Name = $"fact {i + 1}", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(-left - (Facts - 1 - i) * 62, 24) };
        Children.Add(facts);
    }

    public void Show(int skill)
    {
        if (Skill.GetSkill(skill) is not { } row)
            return;
        name.Text = row.Name;
        about.Text = new Thing(Thing.Skill, skill).Details.Info.Split('\n')[^1];
        (facts[0].Icon, facts[0].Text) = ("Sword", Number(row.Power / 10) + " %");
        (facts[1].Icon, facts[1].Text) = ("ArrowExpandHorizontal", Number(row.Range));
        (facts[2].Icon, facts[2].Text) = ("TimerSand", Number(row.CDTime));
    }

    private static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}
