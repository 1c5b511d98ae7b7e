using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>
/// A summary of a skill: its effect, level, strength, range and cooldown.
/// </summary>
public sealed class SkillInfo : Well
{
    private const int Facts = 4;
    private const float Border = 14;

    private readonly Label name, about;
    private readonly IconLabel[] facts = new IconLabel[Facts];
    private int shown = -1;

    public SkillInfo()
    {
        (Width, Height, Touchable) = (ListAndSheet.TextWidth, 112, true);
        Parts.Add(new Explains(() => GoodsDetails.InFull(Thing.Skill, shown)));
        float left = Border - Width / 2;
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = Width - 2 * Border, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(left, 38),
        });
        Children.Add(about = new Label
        {
            Name = "text", Style = Lettering.Body.At(15), Width = Width - 2 * Border, Height = 42, Wraps = true, MaxLines = 2,
            Pivot = Pivot.TopLeft, Align = new Vector2(0, 1), Position = new Vector2(left, 22),
        });
        for (int i = 0; i < Facts; i++)
            facts[i] = new IconLabel
            {
                Name = $"fact {i + 1}", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(left + i * 100, -38),
            };
        Children.Add(facts);
    }

    public void Show(int skill)
    {
        shown = skill;
        if (Skill.GetSkill(skill) is not { } row)
            return;
        int level = ClientData.instance.GetSkill(skill).GetLv();
        (name.Text, about.Text) = (row.Name, Caption.Get($"Skill_Info_{skill}"));
        (string Icon, string Text)[] all =
        [
            ("StarFourPoints", Caption.Get("Weapon_level", Written(level))), ("Sword", Written(row.GetPowerByLv(level)) + "%"),
            ("ArrowExpandHorizontal", Written(row.Range)), ("TimerSand", Written(row.CDTime)),
        ];
        for (int i = 0; i < Facts; i++)
            (facts[i].Icon, facts[i].Text) = all[i];
    }
}
