using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Titles;

/// <summary>The titles, with their conditions and rewards. While no title is chosen, the sheet shows the player's statistics.</summary>
public sealed partial class AchievementTitlePage : CloseUpPage
{
    public const string Address = "/achievementtitlepage/";

    private List<TitleInfo> titles = [];
    private List<AchievementTitleStatusType> titleStatusTypes = [];

    public override string URL => Address;

    protected override string Lesson => "OpenTitles";

    private string titleConditionType => AchievementTitleFilterPage.Categories[kinds.Current].Word;

    public override void OnOpen(string[] param)
    {
        titleStatusTypes = [.. AchievementTitleFilterPage.AllStates];
        list.Head.Search.Value = "";
        ShowKind(0);
        // Titles may have been earned meanwhile.
        StartRoutine("account", AccountRefresh.Now());
        base.OnOpen(param);
    }

    protected override Action Bookmark()
    {
        (int kind, Action again) = (kinds.Current, base.Bookmark());
        return () =>
        {
            again();
            ShowKind(kind);
        };
    }

    /// <summary>Updates the page from the account.</summary>
    private void Refresh()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        titles = TitleInfo.All(account);
        Head.Note = titles.Find(static title => title.IsWorn) is { } worn
            ? Caption.Get("Title_youAre", worn.Title) : Caption.Get("Title_noneYet");
        list.List.InPlace(List);
        ShowChosen();
        UpdateMyDataPage(account);
    }

    private void UpdateMyDataPage(UserDataObject account)
    {
        string[] values =
        [
            Of(account.units?.Count ?? 0, account.unitCap),
            Of(account.weapons?.Count ?? 0, account.GetWeaponMax()),
            Of(account.unitsLibrary?.Count ?? 0, ClientData.GetRecruitableUnitCount()),
            Written(account.GetSubQuestClearCount()),
            Of(account.GetGotAchievementTitleCount(), titles.Count),
            Written(account.gem),
        ];
        for (int i = 0; i < values.Length; i++)
            figures[i].Value = values[i];

        static string Of(int now, int all) => $"{Written(now)} / {Written(all)}";
    }

    private void ShowKind(int place)
    {
        kinds.Current = place;
        list.Choose();
        List();
    }

    private void List()
    {
        list.Head.Filter.Enamel = titleStatusTypes.Count < AchievementTitleFilterPage.AllStates.Count ? Enamel.Gold : Enamel.Teal;
        list.Records = [.. titles.Where(title => kinds.Current == 0 || title.Row.conditionType == titleConditionType)
            .Where(title => titleStatusTypes.Contains(title.State))];
    }

    /// <summary>Chooses a title. A second press on it cancels the choice, and the sheet shows the player again.</summary>
    private void Select(TitleInfo title) => list.Choose(title == list.Current ? [] : [title]);

    private void OpenFilterPage()
    {
        UIFrameManager.GetOrAddPage<AchievementTitleFilterPage>()?.SetUp(
            titleStatusTypes, titleConditionType, UpdateAchievementTitleListByFilter);
        UIFrameManager.GoURL(AchievementTitleFilterPage.Address);
    }

    private void UpdateAchievementTitleListByFilter(string category, List<AchievementTitleStatusType> states)
    {
        titleStatusTypes = states;
        ShowKind(AchievementTitleFilterPage.PlaceOf(category));
    }

    private void ShowChosen()
    {
        Widget next = list.Current is null ? myData : titleInfo;
        if (!next.Object.Active)
        {
            next.Alpha = 0;
            next.FadeTo(1, Motion.Page);
        }
        titleInfo.SetShown(list.Current is not null);
        myData.SetShown(list.Current is null);
        if (list.Current is not null)
            ShowTitle(list.Current);
    }

    private void ShowTitle(TitleInfo title)
    {
        (ribbon.Text, description.Text) = (title.Title, Caption.GetAchievementTitleDesc(title.Id));
        for (int i = 0; i < MostGoals; i++)
        {
            bool has = i < title.Goals.Count;
            goals[i].SetShown(has);
            progress[i].SetShown(has && title.Goals[i].TellsProgress);
            if (!has)
                continue;
            TitleGoal goal = title.Goals[i];
            (goals[i].Text, goals[i].Met, goals[i].Gain) =
                (goal.Text, goal.IsMet ? Met.Yes : Met.Open,
                    goal.TellsProgress ? $"{Written(goal.Now)} / {Written(goal.Needed)}" : "");
            progress[i].Value = goal.Share;
        }
        presents.Position = presents.Position with { Y = -title.Goals.Count * GoalStep - BelowGoals };
        GiftContent[] gifts = title.Row.giftList;
        noReward.SetShown(gifts.Length == 0);
        rewards.Fill(gifts, (icon, gift) =>
        {
            icon.Setup(gift.Goods);
            icon.SetAlpha(title.State == AchievementTitleStatusType.DoneAndReceived ? 0.5f : 1);
        });
        (act.Caption, act.Icon, act.Enabled) = title.State switch
        {
            AchievementTitleStatusType.Undone => ("ConditionUndone", "LockOutline", false),
            AchievementTitleStatusType.DoneButNotReceived => ("GetThisTitle", "Gift", true),
            _ => (title.IsWorn ? "UnuseThisTitle" : "ChangeThisTitle", "Medal", true),
        };
        act.Invites = title.State == AchievementTitleStatusType.DoneButNotReceived;
    }

    // ---- What can be done with a title

    private void Act()
    {
        if (list.Current is not { } title)
            return;
        if (title.State == AchievementTitleStatusType.DoneButNotReceived)
            GetTitleReward(title);
        else if (title.State == AchievementTitleStatusType.DoneAndReceived)
            SetTitle(title.IsWorn ? AchievementTitle.None : title.Id);
    }

    private static void GetTitleReward(TitleInfo title)
    {
        Belongings before = Belongings.Now();
        CarryOut(new GetTitleReward { titleID = title.Id }, () =>
        {
            Notice.Show(Caption.Get("ReceiveAchievementTitleSuccess", title.Title));
            if (title.Row.giftList.Length > 0)
                Reveal.Play(RewardEntry.Of(title.Row.giftList, before));
        });
    }

    private static void SetTitle(int titleID) => CarryOut(new SetTitle { titleID = titleID }, () => Notice.Show(Caption.Get(
        titleID == AchievementTitle.None ? "Title_tookOff" : "ChangeAchievementTitleSuccess", Caption.GetAchievementTitleName(titleID))));

    /// <summary>Sends an order, and fetches the profile as well, which holds the title in use.</summary>
    private static void CarryOut(Request<string> order, Action done)
    {
        CoroutineHub.GetInstance().StartRoutine(Steps());

        IEnumerator Steps()
        {
            Reply<string> reply = new();
            yield return Orders.Run(order, reply);
            if (!reply.IsGood)
                yield break;
            yield return Profiles.Fetch(ClientData.instance.userData?.UID, static own => ClientData.instance.AvatarData = own);
            done();
        }
    }
}
