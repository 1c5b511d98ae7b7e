using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitArmsPage
{
    private const int MostValues = 8, Places = 3, Sockets = 5;
    private const float RowHeight = 26, ValuesTop = 47, ValuesRoom = 156, SlipStep = 72, SocketSize = 50, SocketsY = -136;

    private readonly ValueRow[] values = new ValueRow[MostValues];
    private readonly SkillSlip[] skills = new SkillSlip[Places];
    private readonly GoodsIcon[] jewels = new GoodsIcon[Sockets];
    private readonly Sprite[] settings = new Sprite[Sockets];
    private readonly Label[] socketNotes = new Label[Sockets];
    private EnamelButton changeSkills = null!, changeWeapon = null!, improve = null!;
    private SkillSlip legion = null!, nature = null!;
    private GoodsFrame weaponPicture = null!;
    private Label weaponName = null!, weaponKind = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < values.Length; i++)
            values[i] = new ValueRow { Width = ColumnWidth, IsStriped = i % 2 == 0 };
        for (int i = 0; i < skills.Length; i++)
        {
            int place = i;
            skills[i] = new SkillSlip
            {
                Name = $"place {i}", DisabledColor = Color.White, Position = new Vector2(RightColumn, 160 - i * SlipStep),
                Clicked = () => OpenSkills(place),
            };
        }
        for (int i = 0; i < jewels.Length; i++)
        {
            jewels[i] = new GoodsIcon { Name = $"socket {i}", Width = SocketSize, Height = SocketSize };
            jewels[i].Children.Add(settings[i] = new Sprite { Name = "setting", Width = 30, Height = 30 });
            socketNotes[i] = new Label
            {
                Name = $"socket note {i}", Style = Lettering.Label, Height = 40, Wraps = true, MaxLines = 2, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f),
            };
        }
        Sheet.Children.Add(Frame.Spread(FootHeight,
        [
            Heading("Arms_weapon", LeftColumn), Heading("Arms_skills", RightColumn),
            weaponPicture = new GoodsFrame
            {
                Name = "weapon", Width = 108, Height = 108, Position = new Vector2(LeftColumn - 120, 118),
                Parts = { new Explains(AboutLentSkill) },
            },
            weaponName = new Label
            {
                Name = "weapon name", Style = Lettering.Heading, Width = 228, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(LeftColumn - 52, 138),
            },
            weaponKind = new Label
            {
                Name = "weapon kind", Style = Lettering.Label, Width = 228, Height = 44, Wraps = true, Pivot = Pivot.Left,
                Align = new Vector2(0, 1), Position = new Vector2(LeftColumn - 52, 98), Touchable = true,
                Parts = { new Explains(AboutLentSkill) },
            },
            new Widget
            {
                Name = "values", Width = ColumnWidth, Height = ValuesRoom, Position = new Vector2(LeftColumn, ValuesTop - ValuesRoom / 2),
                Children = { values },
            },
            new Widget
            {
                Name = "sockets", Width = ColumnWidth, Height = SocketSize, Position = new Vector2(LeftColumn, SocketsY),
                Children = { jewels, socketNotes },
            },
            .. skills,
            legion = new SkillSlip
            {
                Name = "legion", DisabledColor = Color.White, Enabled = false,
                Position = new Vector2(RightColumn, 160 - Places * SlipStep - 12),
            },
            nature = new SkillSlip
            {
                Name = "nature", DisabledColor = Color.White, Enabled = false,
                Position = new Vector2(RightColumn, 160 - (Places + 1) * SlipStep - 12),
            },
        ]));
        Sheet.Children.Add(Frame.AtFoot(
            changeWeapon = new TealButton
            {
                Name = "change weapon", Caption = "Arms_change", Width = 170, Position = new Vector2(LeftColumn - 89, -210),
                Clicked = static () => EquipWeaponPage.Open(Unit),
            },
            improve = new TealButton
            {
                Name = "improve weapon", Caption = "Arms_improve", Icon = "Anvil", Width = 170,
                Position = new Vector2(LeftColumn + 89, -210),
                Clicked = ImproveWeapon,
            },
            changeSkills = new TealButton
            {
                Name = "change skills", Clicked = static () => OpenSkills(-1), Caption = "Arms_pages", Icon = "BookEdit", Width = 260,
                Position = new Vector2(RightColumn + ColumnWidth / 2 - 130, -210),
            }));
    }
}
