using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>A unit's name, abilities and progress.</summary>
public sealed class UnitSheet : PaperPanel
{
    private const int MostSkills = 3, Values = 8;
    private const float ValueWidth = 204, ValueHeight = 32, Gap = 14, TextWidth = 420;

    private readonly ModelFrame figure;
    private readonly Label unitName, title, kind, level, about, hintText;
    private readonly PaperPanel hint;
    private readonly GlassBar experience;
    private readonly SkillRow[] skills = new SkillRow[MostSkills];
    private readonly ValueRow[] values = new ValueRow[Values];

    /// <param name="frame">The upper and the lower end of the sheet.</param>
    public UnitSheet(SheetFrame frame)
    {
        (Name, Width, Height) = ("who", 470, frame.Height);
        for (int i = 0; i < MostSkills; i++)
            skills[i] = new SkillRow { Position = new Vector2(81, 84 - i * 37) };
        for (int i = 0; i < Values; i++)
        {
            values[i] = new ValueRow { Width = ValueWidth, Height = ValueHeight, IsStriped = i / 2 % 2 == 0 };
            values[i].Position = new Vector2((i % 2 - 0.5f) * (ValueWidth + Gap), -26 - i / 2 * ValueHeight);
        }
        hint = new PaperPanel
        {
            Name = "hint", Touchable = true, Width = TextWidth + 24, Height = 128, Position = new Vector2(0, -74),
            Children =
            {
                (hintText = new Label { Name = "about", Style = Lettering.Body, Width = TextWidth - 20, Wraps = true, Fit = TextFit.Grow }),
            },
        };
        // The positions count from the middle of the lowest sheet, that of a section.
        Children.Add((frame with { Foot = Screen.LayoutHeight - frame.Top - SectionPage.SheetHeight }).AtTop(
        [
            figure = new ModelFrame { Name = "figure", Width = 170, Height = 200, Position = new Vector2(-136, 106) },
            unitName = Line("name", Lettering.Heading, 190), title = Line("title", Lettering.Label, 166),
            kind = Line("kind", Lettering.Small, 146), level = Line("level", Lettering.Strong, 120, width: 146),
            experience = new GlassBar
            {
                Liquid = Liquid.Gold, Width = 96, Height = 10, Pivot = Pivot.Right, Position = new Vector2(206, 120),
            },
            .. skills, .. values,
            new HintButton { Name = "more about", hint = hint, Position = new Vector2(202, 194), Parts = { new CheckResolution() } },
            hint,
        ]));
        // Only high windows have room for this text; elsewhere it is shown on request.
        Children.Add(new Panel
        {
            Name = "more", Clips = true, Width = TextWidth,
            Parts = { Anchor.Upright(frame.Top + 374, frame.Foot + 76) },
            Children =
            {
                (about = new Label { Name = "about", Style = Lettering.Body, Width = TextWidth, Wraps = true, Fit = TextFit.Grow }),
            },
        });
    }

    public void Show(UnitObject unit)
    {
        if (ShownUnit.Of(unit) is not { Kind: var row } who)
            return;
        figure.ShowUnit(who);
        unitName.Text = unit.GetLocalName();
        title.Text = Caption.GetUnitTitle(unit.id);
        kind.Text = string.Join(", ", new[] { Caption.Get($"class_{row._class}") }.Concat((row.race ?? []).Select(Caption.GetRace)));
        hintText.Text = about.Text = Caption.Get(
            "Unit_about", Caption.Get($"class_info_{row._class}"), Caption.GetPassiveSkillName(row.passiveSkill),
            Caption.GetPassiveSkillInfo(row.passiveSkill));
        level.Text = Caption.Get("Unit_level", Written(unit.GetLv()), Written(unit.GetMaxLv()));
        experience.Value = unit.GetExpAsRatio();
        int[] known = [.. who.Skills];
        for (int i = 0; i < MostSkills; i++)
            skills[i].Show(i < known.Length ? known[i] : -1);
        (Property Name, int Value)[] numbers =
        [
            (Property.MaxHP, unit.GetHp(null)), (Property.Attack, unit.GetAttack(null)), (Property.Deffence, unit.GetDefence(null)),
            (Property.MagicPower, unit.GetMagicPower(null)), (Property.HitRate, unit.GetHitRate(null)),
            (Property.Dodge, unit.GetDodge(null)),
            (Property.Critical, unit.GetCritHit(null)), (Property.MOV, unit.GetMove(null)),
        ];
        for (int i = 0; i < Values; i++)
            (values[i].Text, values[i].Value) = (Caption.GetUnitProp((int)numbers[i].Name), Written(numbers[i].Value));
    }

    private static Label Line(string name, TextStyle style, float y, float width = 250) => new()
    {
        Name = name, Style = style, Width = width, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-44, y),
    };

    /// <summary>A skill with its picture and name. A press on the picture shows the details.</summary>
    private sealed class SkillRow : Widget
    {
        private readonly GoodsIcon icon;
        private readonly Label name;

        public SkillRow()
        {
            Width = 250;
            Children.Add(icon = new GoodsIcon { Name = "skill", Width = 34, Height = 34, Position = new Vector2(-108, 0) });
            Children.Add(name = new Label
            {
                Name = "skill name", Style = Lettering.Strong.In(Palette.Umber), Width = 205, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(-82, 0),
            });
        }

        /// <param name="skill">-1 for none.</param>
        public void Show(int skill)
        {
            this.SetShown(skill >= 0);
            if (skill < 0)
                return;
            icon.Setup(Goods.Skill(skill), pendant: null);
            name.Text = SkillDetails.NameOf(skill);
        }
    }
}
