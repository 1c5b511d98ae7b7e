namespace Vellmarch.Client.Lobby.Units;

public sealed partial class DevotionPage
{
    private const float TreeStep = 248, OtherStep = 62;

    private readonly TalentTree[] trees = new TalentTree[Branches.Length];
    private readonly GoodsIcon[] others = new GoodsIcon[Others.Length];
    private Label devotion = null!;
    private GoodsFrame nature = null!;

    protected override void Build()
    {
        base.Build();
        (Commit.Caption, Commit.Icon) = ("Devotion_learn", "FlowerLotus");
        Note.Width = 250;
        for (int i = 0; i < trees.Length; i++)
            trees[i] = new TalentTree
            {
                Thread = { Clicked = UseOf(Threads[i]) }, Name = $"branch {i}", Pressed = Mark, About = Explain,
                Position = new Vector2((i - 1) * TreeStep, 17),
            };
        for (int i = 0; i < others.Length; i++)
            others[i] = new GoodsIcon
            {
                Clicked = UseOf(Others[i]), Name = $"other {i}", Width = 54, Height = 54, Position = new Vector2(-62 + i * OtherStep, -208),
            };
        Sheet.Children.Add(Frame.AtTop(
        [
            devotion = new IconLabel
            {
                Name = "devotion", Icon = "FlowerLotus", IconColor = Palette.Coral, Style = Lettering.Strong.In(Palette.Umber),
                Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 228),
            },
            nature = new GoodsFrame
            {
                Name = "nature", Width = 34, Height = 34, Position = new Vector2(Inside / 2 - 160, 228),
                Parts = { new Explains(static () => SkillDetails.OfNature(Unit.Kind)) },
            },
            .. trees,
        ]));
        Sheet.Children.Add(Frame.AtFoot(others));
    }

    private Action UseOf(int thread) => () => AskToUse(thread);
}
