namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Enemies of one kind, name and level in a stage, and how many there are.</summary>
/// <param name="From">The turn on which they appear; 0 for those present from the start.</param>
/// <param name="Every">The turns after which others like them appear again and again; 0 if none do.</param>
public readonly record struct Foe(int UnitID, string Name, int Level, int Count, int From = 0, int Every = 0)
{
    public string LevelText => Caption.Get("Level_short", $"{Level}");

    /// <summary>The turn on which they appear, or else their class.</summary>
    public string About => From > 1 ? Coming(From, Every)
        : ClassOf(ClientData.GetUnitData(UnitID)?.GetCluster() ?? 0);

    /// <param name="difficulty">The difficulty, from 0.</param>
    public static IEnumerable<Foe> In(QuestObject quest, int difficulty) =>
        (quest.enemys ?? []).GroupBy(slot => (
                slot.id, Name: Caption.GetUnitName(slot), Level: slot.GetLevel(difficulty, quest.levels),
                Turn: Math.Max(0, slot.turn), Every: Math.Max(0, slot.rec)))
            .Select(static group => new Foe(
                group.Key.id, group.Key.Name, group.Key.Level, group.Count(), group.Key.Turn, group.Key.Every));

    /// <summary>Tells when foes appear who are not there from the start.</summary>
    public static string Coming(int from, int every) =>
        every > 0 ? Caption.Get("Quest_comesAgain", $"{from}", $"{from + every}") : Caption.Get("Quest_comes", $"{from}");

    /// <summary>The name of a class; that of troops, which also appear in stages, has its own captions.</summary>
    private static string ClassOf(int cluster) =>
        Caption.GetClusterName(cluster) is { Length: > 0 } name ? name : Caption.GetCorpsClusterName(cluster);
}

/// <summary>The faces of a stage's enemies, as many as there is room for. Low windows have none.</summary>
public sealed class FoeFaces : Widget
{
    private const float FaceSize = 46, Step = 54, HeadRoom = 34;

    private readonly Label head;
    private readonly Widget faces;
    private IReadOnlyList<Foe> foes = [];
    private int room;

    public FoeFaces()
    {
        Children.Add(head = new Label { Caption = "Quest_foes", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Left });
        Children.Add(faces = new Widget { Name = "faces", Size = Vector2.Zero });
    }

    public void Show(IEnumerable<Foe> those)
    {
        foes = [.. those];
        ShowFaces();
    }

    protected override void Arrange()
    {
        if (faces is null)
            return;
        head.Position = new Vector2(Box.Left, Box.Top - 14);
        faces.Position = new Vector2(Box.Left + FaceSize / 2, Box.Top - HeadRoom - FaceSize / 2);
        int fits = (int)((Width + Step - FaceSize) / Step) * Math.Max(0, (int)((Height - HeadRoom + Step - FaceSize) / Step));
        if (fits == room)
            return;
        room = fits;
        ShowFaces();
    }

    private void ShowFaces()
    {
        int inRow = Math.Max(1, (int)((Width + Step - FaceSize) / Step));
        head.SetShown(room > 0 && foes.Count > 0);
        faces.Object.DestroyChildren();
        for (int i = 0; i < Math.Min(room, foes.Count); i++)
        {
            Foe foe = foes[i];
            GoodsFrame face = new()
            {
                Name = $"foe {foe.UnitID}", Width = FaceSize, Height = FaceSize,
                Position = new Vector2(i % inRow * Step, -(i / inRow) * Step),
                Parts = { new Explains(() => new GoodsDetails(foe.Name, foe.LevelText, foe.About)) },
            };
            face.ShowGoods(Goods.Unit(foe.UnitID), foe.Count > 1 ? $"x{foe.Count}" : "");
            faces.Children.Add(face);
        }
    }
}
