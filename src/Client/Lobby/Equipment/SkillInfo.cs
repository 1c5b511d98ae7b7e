using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A summary of a skill: its effect, level, strength, range and cooldown.</summary>
public sealed class SkillInfo : Well
{
    private const float Border = 14;

    private readonly Label name, about;
    private readonly SignRow signs;
    private int shown = -1;

    public SkillInfo()
    {
        (Width, Height, Touchable) = (ListAndSheet.TextWidth, 112, true);
        Parts.Add(new Explains(() => GoodsDetails.InFull(Goods.Skill(shown))));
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
        Children.Add(signs = new SignRow { Name = "signs", Pivot = Pivot.Left, Position = new Vector2(left, -38) });
    }

    public void Show(int skill)
    {
        shown = skill;
        if (Skill.GetSkill(skill) is not { } row)
            return;
        int level = ClientData.instance.GetSkill(skill).GetLv();
        (name.Text, about.Text) = (SkillDetails.NameOf(skill), Caption.Get($"Skill_Info_{skill}"));
        signs.Show([("StarFourPoints", Caption.Get("Weapon_level", Written(level))), .. SkillDetails.SignsOf(row, level)]);
    }
}
