namespace Vellmarch.Client.Lobby.Units;

public sealed partial class DevotionPage
{
    private const float TreeStep = 248, OtherStep = 124, KeyWidth = 200;

    private readonly TalentTree[] trees = new TalentTree[Branches.Length];
    private readonly GoodsIcon[] others = new GoodsIcon[Others.Length];
    private readonly Label[] names = new Label[Others.Length];
    private Label devotion = null!;
    private GoodsFrame nature = null!;
    private Sprite natureLock = null!;

    protected override void Build()
    {
        base.Build();
        (Commit.Caption, Commit.Icon) = ("Devotion_learn", "FlowerLotus");
        (Commit.Width, Commit.Position, Note.Width) = (KeyWidth, Commit.Position with { X = (Inside - KeyWidth) / 2 }, 140);
        for (int i = 0; i < trees.Length; i++)
            trees[i] = new TalentTree
            {
                Thread = { Clicked = UseOf(Threads[i]) }, Name = $"branch {i}", Pressed = Mark, About = Explain,
                Position = new Vector2((i - 1) * TreeStep, 17),
            };
        for (int i = 0; i < others.Length; i++)
        {
            float x = -198 + i * OtherStep;
            others[i] = new GoodsIcon
            {
                Clicked = UseOf(Others[i]), Name = $"other {i}", Width = 50, Height = 50, Position = new Vector2(x, -208),
            };
            names[i] = new Label
            {
                Name = "name", Style = Lettering.Small.At(13) with { LineHeight = 1.1f }, Width = 64, Height = 48, Wraps = true,
                MaxLines = 2, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(x + 28, -208),
            };
        }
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
                Children =
                {
                    (natureLock = new Sprite
                    {
                        Name = "locked", SpriteName = "icon.Lock", Color = Palette.Gleam, Width = 18, Height = 18,
                    }),
                },
            },
            .. trees,
        ]));
        Sheet.Children.Add(Frame.AtFoot([.. others, .. names]));
    }

    private Action UseOf(int thread) => () => AskToUse(thread);
}
