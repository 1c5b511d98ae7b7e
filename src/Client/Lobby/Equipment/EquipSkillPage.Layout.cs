namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class EquipSkillPage
{
    private const int Slots = 3;
    private const float SlotHeight = 54;

    private Chooser<Thing, ThingCell> skills = null!;
    private ChoiceRow<SignChip> elements = null!;
    private ListRules rules = null!;
    private BearerHead bearer = null!;
    private readonly SlotSlip[] skillCards = new SlotSlip[Slots];
    private SkillInfo info = null!;
    private Label hint = null!;
    private EnamelButton forget = null!, learn = null!;

    private readonly DraggedThing dragged = new();

    /// <summary>The unit's details have the usual height; the rest of the sheet stays free.</summary>
    private static readonly SheetFrame Upper = new(Frame.Top, Screen.LayoutHeight - Frame.Top - SectionPage.SheetHeight);

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Skill_title";
        Children.Add(skills = new(Frame, ThingCell.InList, MakeCell, static (cell, thing, isChosen) => cell.Show(thing, isChosen))
        {
            Find = static (all, part) => SearchUtility.SearchBackpackSkill(all, static thing => thing.Id, part), Changed = ShowPlaces,
            Position = new Vector2(ListAndSheet.ListX, 0),
        });
        skills.Head.Kinds = elements = Kinds.Elements();
        elements.Chosen = _ => ListSkills();
        rules = new ListRules(this, skills.Head, areSkills: true, ListSkills) { HasAll = true };
        for (int i = 0; i < Slots; i++)
        {
            int slot = i;
            skillCards[i] = new SlotSlip(ListAndSheet.TextWidth, SlotHeight)
            {
                Name = $"place {i + 1}", Position = new Vector2(0, 92 - i * (SlotHeight + 5)), Clicked = () => ChooseSlot(slot),
                Parts = { new Explains(() => ExplainPlace(slot)) },
            };
        }
        Children.Add(new PaperPanel
        {
            Name = "bearer", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Upper.AtTop([bearer = new BearerHead { Position = new Vector2(0, 166) }, .. skillCards, info = new SkillInfo
                {
                    Name = "chosen", Position = new Vector2(0, -128),
                }, hint = new Label
                {
                    Name = "hint", Style = Lettering.Body.In(Palette.Umber), Width = 300, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, -128),
                }]),
                Frame.AtFoot(
                    forget = new CoralButton
                    {
                        Name = "forget", Clicked = Forget, Caption = "Skill_forget", Icon = "Close", Width = 156, Height = 54,
                        Position = new Vector2(-130, Frame.FootLine),
                    },
                    learn = new GoldButton
                    {
                        Name = "learn", Clicked = Learn, Icon = "School", Width = 250, Height = 54,
                        Position = new Vector2(83, Frame.FootLine),
                    }),
            },
        });
        Children.Add(dragged);
    }

    /// <summary>Makes a cell whose skill can be pressed, or dragged to a place.</summary>
    private ThingCell MakeCell(Action press)
    {
        ThingCell cell = new() { Clicked = press };
        dragged.TakesFrom(cell.Card, () => skills.List.RecordOf(cell), (skill, target) =>
        {
            int place = Array.FindIndex(skillCards, card => target?.IsWithin(card.Object) == true);
            if (place >= 0)
                Put(skill.Id, place);
        });
        return cell;
    }
}
