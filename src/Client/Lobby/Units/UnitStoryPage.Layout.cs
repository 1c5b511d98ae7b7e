namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitStoryPage
{
    private Label text = null!, noScenes = null!;
    private RecordList<Scene, SceneSlip> scenes = null!;
    private EnamelButton branch = null!;

    protected override void Build()
    {
        base.Build();
        Sheet.Children.Add(Frame.AtTop(
            Heading("Stories_who", LeftColumn), Heading("Stories_scenes", RightColumn)));
        Sheet.Children.Add(new ScrollList
        {
            Name = "story", Width = ColumnWidth + 8, Ground = Palette.Cream, Position = new Vector2(LeftColumn + 4, 0),
            Parts = { Frame.Fill(above: 66, below: 28) },
            Items =
            {
                (text = new Label
                {
                    Name = "words", Style = Lettering.Body.At(18) with { LineHeight = 1.6f }, Width = ColumnWidth - 24, Wraps = true,
                    Fit = TextFit.Grow, Pivot = Pivot.TopLeft, Position = new Vector2(4, -4),
                }),
            },
        });
        Sheet.Children.Add(Frame.AtTop(noScenes = new Label
        {
            Name = "no scenes", Caption = "Stories_none", Style = Lettering.Body.In(Palette.Umber), Width = ColumnWidth - 40, Wraps = true,
            Fit = TextFit.Grow, Position = new Vector2(RightColumn, 150),
        }));
        Sheet.Children.Add(scenes = new(new(ColumnWidth - 6, 66), MakeScene, static (slip, scene) => slip.Show(scene))
        {
            Name = "scenes", Width = ColumnWidth + 12, Ground = Palette.Cream, Position = new Vector2(RightColumn + 6, 0),
            Parts = { Frame.Fill(above: 66, below: 98) },
        });
        Sheet.Children.Add(Frame.AtFoot(
            branch = new GoldButton
            {
                Name = "go there", Clicked = GoThere, Caption = "Stories_play", Icon = "MapMarkerPath", Width = 260,
                Position = new Vector2(RightColumn + ColumnWidth / 2 - 130, -210),
            }));
    }

    private SceneSlip MakeScene()
    {
        SceneSlip slip = new();
        slip.Clicked = () => Tell(scenes.RecordOf(slip));
        return slip;
    }

    /// <summary>An entry for a scene that can be played again.</summary>
    private sealed class SceneSlip : Slip
    {
        private readonly Sprite sign;
        private readonly Label title, kind;

        public SceneSlip()
        {
            (Width, Height, DisabledColor) = (ColumnWidth - 16, 58, new Color(0.88f, 0.85f, 0.79f));
            Children.Add(sign = new Sprite
            {
                Name = "sign", Width = 30, Height = 30, Color = Palette.Bronze, Position = new Vector2(-142, 1),
            });
            Children.Add(title = new Label
            {
                Name = "title", Width = 270, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-114, 11),
            });
            Children.Add(kind = new Label
            {
                Name = "kind", Style = Lettering.Small, Width = 270, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(-114, -13),
            });
        }

        public void Show(Scene scene)
        {
            Enabled = scene.Closed is null;
            sign.SpriteName = Enabled ? "icon.PlayCircle" : "icon.Lock";
            (title.Text, title.Style, kind.Text) =
                (scene.Title, Lettering.Subheading.In(Enabled ? Palette.Ink : Palette.Umber), scene.Closed ?? scene.Kind);
        }
    }
}
