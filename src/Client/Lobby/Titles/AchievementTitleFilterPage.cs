namespace Vellmarch.Client.Lobby.Titles;

/// <summary>The filter of the list of titles. The list is updated at each press.</summary>
public sealed class AchievementTitleFilterPage : LobbyPanel
{
    public const string Address = "/achievementtitlefilterpage";

    private const float GroupWidth = 690, ChipWidth = 124;

    /// <summary>The categories of titles in the table; the first stands for all of them.</summary>
    public static readonly IReadOnlyList<(string Word, string Icon)> Categories =
        [("All", "Medal"), ("Story", "BookOpenVariant"), ("Company", "AccountGroup"), ("Pockets", "Basket")];

    public static readonly IReadOnlyList<AchievementTitleStatusType> AllStates = Enum.GetValues<AchievementTitleStatusType>();

    private readonly List<Chip> categoryButtons = [], statusButtons = [];
    private List<AchievementTitleStatusType> status = [];
    private string conditionType = "";
    private NeedUpdate? nUpdate;

    public delegate void NeedUpdate(string category, List<AchievementTitleStatusType> states);

    public override string URL => Address;

    public static int PlaceOf(string category) => Math.Max(0, Categories.Index().FirstOrDefault(one => one.Item.Word == category).Index);

    /// <summary>Prepares the page; the caller opens it afterwards.</summary>
    /// <param name="status">The states to list; the page changes this list.</param>
    public void SetUp(List<AchievementTitleStatusType> status, string category, NeedUpdate nUpdate)
    {
        (this.status, conditionType, this.nUpdate) = (status, category, nUpdate);
        Refresh();
    }

    protected override Panel BuildWindow()
    {
        ChipGroup categories = new() { Name = "categories", Position = new Vector2(-GroupWidth / 2, 54) };
        ChipGroup states = new() { Name = "states", Position = new Vector2(-GroupWidth / 2, -4) };
        foreach ((string word, _) in Categories)
            categoryButtons.Add(MakeChip("AchievementTitleType_" + word, () => conditionType = word));
        foreach (AchievementTitleStatusType state in AllStates)
            statusButtons.Add(MakeChip($"AchievementTitleState_{state}", () => Toggle(state)));
        (categories.Text, states.Text) = (Caption.Get("AchievementTitleType"), Caption.Get("AchievementTitleState"));
        categories.LayOut(categoryButtons, ChipWidth, GroupWidth);
        states.LayOut(statusButtons, ChipWidth, GroupWidth);
        return new LacquerPanel
        {
            Name = "filter", Width = GroupWidth + 68, Height = 270,
            Children =
            {
                new Label
                {
                    Name = "title", Caption = "Filter", Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left,
                    Position = new Vector2(-GroupWidth / 2, 92),
                },
                categories, states,
                new PaperButton
                {
                    Name = "done", Caption = "Close", Width = 180, Height = 54, Position = new Vector2(GroupWidth / 2 - 90, -86),
                    Clicked = Cancel,
                },
            },
        };
    }

    private Chip MakeChip(string caption, Action choose) => new()
    {
        Name = caption, Caption = caption, Group = 0, Clicked = () =>
        {
            choose();
            Refresh();
            nUpdate?.Invoke(conditionType, status);
        },
    };

    private void Toggle(AchievementTitleStatusType state)
    {
        if (!status.Remove(state))
            status.Add(state);
    }

    private void Refresh()
    {
        for (int i = 0; i < Categories.Count; i++)
            categoryButtons[i].IsOn = Categories[i].Word == conditionType;
        for (int i = 0; i < AllStates.Count; i++)
            statusButtons[i].IsOn = status.Contains(AllStates[i]);
    }
}
