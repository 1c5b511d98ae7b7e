using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>The filters of the areas, and the order of side stories. Each tab remembers its own choice.</summary>
public sealed partial class QuestSectionPage
{
    private const float ChoicesWidth = 348, ChoiceGap = 6, ChoicesLine = -187, OrderLine = -142;

    private static readonly FilterUtility.TypeUnit[] StoryFilters =
    [
        FilterUtility.TypeUnit.TypeUnit_BranchQuest, FilterUtility.TypeUnit.TypeUnit_BranchQuest_SkillDrop,
        .. FilterUtility.UsualTypes.Except([FilterUtility.TypeUnit.Level]),
    ];

    private Chip toFinish = null!, toPass = null!, withSkills = null!;
    private ListOrder? order;
    private UnitFilter? filter;

    private Widget BuildChoices()
    {
        List<Widget> choices = [toFinish = MakeChoice("finish"), toPass = MakeChoice("pass"), withSkills = MakeChoice("skill")];
        if (questTab == QuestCategory.branch)
        {
            TealButton sort = new() { Name = "sort", Width = 290, Height = Measures.Touch, Position = new Vector2(-29, OrderLine) };
            RoundButton narrow = new()
            {
                Name = "filter", Icon = "FilterVariant", Diameter = 44, Position = new Vector2(150, OrderLine),
            };
            choices.AddRange([sort, narrow]);
            order = new ListOrder(this, sort, "units", "ID", ListAgain) { Rises = true };
            filter = new UnitFilter(this, narrow, ListAgain, StoryFilters);
        }
        return SectionPage.AtFoot([.. choices]);
    }

    private Chip MakeChoice(string name)
    {
        Chip chip = new()
        {
            Name = "left to " + name, Caption = "Quests_left_" + name, Group = 0,
            Parts =
                { new Explains(() => new GoodsDetails(Caption.Get("Quests_left_" + name), "", Caption.Get("Quests_left_info_" + name))) },
        };
        chip.Clicked = () =>
        {
            ClientFlag.Set(FlagOf(name), chip.IsOn ? 1 : 0);
            ListAgain();
        };
        return chip;
    }

    private string FlagOf(string choice) => $"Quests_{questTab}_{choice}";

    private void ReadChoices()
    {
        (toFinish.IsOn, toPass.IsOn, withSkills.IsOn) =
            (ClientFlag.Get(FlagOf("finish")) != 0, ClientFlag.Get(FlagOf("pass")) != 0, ClientFlag.Get(FlagOf("skill")) != 0);
    }

    private void ListAgain() => ListAgain(asked: -1);

    private void ListAgain(int asked)
    {
        ListAreas(asked);
        ShowArea(areas.Records.FirstOrDefault(one => one == area) ?? WhereToGoOn());
    }

    /// <param name="asked">An area that is open, or opened by a link; it is listed whatever the filters say.</param>
    private void ListAreas(int asked)
    {
        List<QuestGroupObject> all = QuestAccess.AreasOf(questTab, Account);
        ShowChoices(all.Count > 1, all.Exists(RewardsSkills));
        IEnumerable<QuestGroupObject> wanted = order is null || filter is null ? all : Arrange(all, asked, order, filter);
        areas.Empty.Caption = all.Count > 0 ? "Quests_narrowed" : "Quests_none";
        areas.Records = [.. wanted.Where(one => one.groupId == asked || IsWanted(one))];
    }

    private static bool RewardsSkills(QuestGroupObject one) => (one.showBtn & 1) != 0;

    private bool IsWanted(QuestGroupObject one) =>
        !(Counts(toFinish) && QuestAccess.IsFinished(one, Account)) && !(Counts(toPass) && QuestAccess.IsPassed(one, Account))
        && (!Counts(withSkills) || RewardsSkills(one));

    private static bool Counts(Chip choice) => choice.IsOn && choice.Object.Active;

    /// <summary>Side stories are ordered and filtered by their heroes.</summary>
    private static IEnumerable<QuestGroupObject> Arrange(List<QuestGroupObject> stories, int asked, ListOrder order, UnitFilter filter)
    {
        order.Show();
        filter.Show();
        List<int> heroes = order.Turn(UnitSorting.SortUnit(order.Key, null, UnitSortType.BranchQuest));
        return stories.Where(story => story.groupId == asked || Fits(story)).OrderBy(story => heroes.IndexOf(story.groupId));

        bool Fits(QuestGroupObject story) =>
            Account.units?.Find(unit => unit.Kind?.GetBranchID() == story.groupId) is not { } hero || filter.Lists(hero, null, story);
    }

    /// <summary>Shows the filters that are of use: none for a single area, and the one for skills where an area rewards any.</summary>
    private void ShowChoices(bool areSeveral, bool skills)
    {
        toFinish.SetShown(areSeveral);
        toPass.SetShown(areSeveral);
        withSkills.SetShown(areSeveral && skills);
        // Areas completed at every difficulty are also completed at one.
        toFinish.Enabled = !toPass.IsOn;
        Chip[] choices = skills ? [toFinish, toPass, withSkills] : [toFinish, toPass];
        float width = (ChoicesWidth + ChoiceGap) / choices.Length - ChoiceGap;
        for (int i = 0; i < choices.Length; i++)
            (choices[i].Width, choices[i].Position) =
                (width, new Vector2((i - (choices.Length - 1) / 2f) * (width + ChoiceGap), ChoicesLine));
    }
}
