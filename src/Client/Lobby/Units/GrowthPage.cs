namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// A way to improve a unit. All of them share the growth tab: chips switch between them, and one key at the foot applies the changes.
/// </summary>
public abstract class GrowthPage : UnitTabPage
{
    public static readonly (string URL, string Caption)[] Ways =
    [
        ("/unitupgradepage/", "Growth_level"), ("/unittemperamentpage/", "Growth_notes"), ("/devotionpage/", "Growth_devotion"),
        ("/transferpage/", "Growth_promotion"),
    ];

    private ChoiceRow<Chip> ways = null!;

    protected GoldButton Commit { get; private set; } = null!;

    /// <summary>The price of the changes, or the reason why the key is disabled.</summary>
    protected Label Note { get; private set; } = null!;

    protected override void Build()
    {
        base.Build();
        Sheet.Children.Add(Frame.AtTop(
            ways = new ChoiceRow<Chip>(130, 34, [.. Ways.Select(static way => way.Caption)])
            {
                Name = "ways", Chosen = Go, Position = new Vector2(-Inside / 2, 228),
            }));
        Sheet.Children.Add(Frame.AtFoot(
            Note = new Label
            {
                Name = "note", Style = Lettering.Strong.In(Palette.Umber), Width = 440, Height = 46, Wraps = true, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(-Inside / 2, -212),
            },
            Commit = new GoldButton { Name = "commit", Clicked = Take, Width = 260, Position = new Vector2(Inside / 2 - 130, -210) }));
    }

    /// <summary>Opens the page. Hides devotion for the player's own figure, which has none.</summary>
    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        // The press that led away from this page has left its mark on the other way.
        ways.Current = Array.FindIndex(Ways, way => way.URL == URL);
        bool isPlayer = UnitDataObject.IsMyMainUnit(Unit.id);
        ways.SetState(Array.FindIndex(Ways, static way => way.Caption == "Growth_devotion"), isOpen: !isPlayer, isShown: !isPlayer);
    }

    /// <summary>Applies the selected changes.</summary>
    protected abstract void Take();

    private void Go(int way)
    {
        if (Ways[way].URL == URL)
            return;
        UIFrameManager.CloseURL(URL);
        UIFrameManager.GoURL(Ways[way].URL);
        UIFrameManager.GetPage<UnitDetailPage>()?.Remember(Ways[way].URL);
    }
}
