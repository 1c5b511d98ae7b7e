using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The choice of difficulty, level and ally before a stage, in the yard.</summary>
public sealed class QuestDiffPanel : LobbyPanel
{
    private const float Inside = 460;

    private IconLabel difficultyLabel = null!;
    private Label title = null!, noAlly = null!, allySkills = null!, signs = null!, company = null!;
    private StageLevelLabel foes = null!;
    private LevelBonusRow levelBonus = null!;
    private PlayerCard allyInfo = null!;
    private TealButton allyToggle = null!;
    private RoundButton easier = null!, harder = null!;
    private PriceButton go = null!;
    private int areaID, difficulty, price;
    private QuestObject quest = new();
    private PlayerInfo? ally;

    public override string URL => "/questdiffpanel/";

    private static TeamArrangement Team => TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected];

    private int Hardest => Math.Max(0, (quest.levels?.Length ?? 0) - 1);

    /// <summary>Opens the panel for a stage, if the player has enough action points.</summary>
    public static void Ask(int area, QuestObject stage)
    {
        int cost = StageCosts.Of(stage, area);
        if (!stage.CanUse())
            PlayRecoveryPage.Offer(area, stage);
        else if (CanPay())
            UIFrameManager.GetOrAddPage<QuestDiffPanel>()?.Setup(area, stage);
        else
            ItemPanel.Open(GoOn, isForActionPoints: true);

        bool CanPay() => ClientData.instance.userData?.GetAP() >= cost;

        // Whoever has used enough oil goes on to the stage.
        void GoOn()
        {
            if (CanPay())
                UIFrameManager.GetOrAddPage<QuestDiffPanel>()?.Setup(area, stage);
            else
                Message.Tell(Caption.Get("StartQuest"), Caption.Get("NotEnoughAP"));
        }
    }

    private void Setup(int area, QuestObject stage)
    {
        (areaID, quest, difficulty, levelBonus.IsTaken) = (area, stage, 0, false);
        if (ClientData.instance.userData is { } account)
            TeamCommits.Select(TeamKind.Quests, SettingOut.CompanyOf(TeamKind.Quests, account.teamCap, static _ => false));
        SetAlly(null);
        UIFrameManager.GoURL(URL);
        if (QuestGroupObject.GetQuestObjByID(area) is { } group)
            AreaStory.TellOnce(group);
    }

    public void AmountUp() => Choose(difficulty + 1);

    public void AmountDown() => Choose(difficulty - 1);

    /// <summary>Removes the chosen friend, or opens the choice of one.</summary>
    public void OpenAllySelection()
    {
        if (ally is null)
            UIFrameManager.GetOrAddPage<AllySelectPanel>()?.OpenAllyList(SetAlly);
        else
            SetAlly(null);
    }

    public void Commit()
    {
        Close();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), areaID, quest.id, difficulty)
        {
            Ally = QuestStage.LentBy(ally), AllyIsFriend = ally is not null, LowersLevels = levelBonus.IsTaken,
            WayBack = LobbyMode.Address, Price = price,
        }));
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "difficulty", Width = Inside + 70, Height = 566,
        Children =
        {
            (title = new Label
            {
                Name = "title", Style = Lettering.Heading.At(28), Width = Inside - 60, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(-Inside / 2, 239),
            }),
            new RoundButton { Name = "close", Icon = "CloseThick", Position = new Vector2(Inside / 2 - 20, 239), Clicked = Cancel },
            new Label { Name = "question", Caption = "QuestDiffTitle", Style = Lettering.Label, Position = new Vector2(0, 193) },
            (easier = new RoundButton { Name = "easier", Icon = "Minus", Position = new Vector2(-150, 151), Clicked = AmountDown }),
            (difficultyLabel = new IconLabel { Name = "level", Style = Lettering.Heading, Position = new Vector2(0, 163) }),
            (foes = new StageLevelLabel { Name = "foes", Company = static () => Team.Front, Position = new Vector2(0, 129) }),
            (harder = new RoundButton { Name = "harder", Icon = "PlusThick", Position = new Vector2(150, 151), Clicked = AmountUp }),
            new Rule { Width = Inside, Position = new Vector2(0, 109) },
            (signs = new Label { Name = "signs", Style = Lettering.Small, Width = Inside, Position = new Vector2(0, 93) }),
            new LacquerPanel
            {
                Name = "choices", Width = Inside, Height = 84, Position = new Vector2(0, 40),
                Children = { (levelBonus = new LevelBonusRow { Width = Inside - 36 }) },
            },
            (noAlly = new Label
            {
                Name = "nobody", Style = Lettering.Label, Width = Inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -79),
            }),
            (allyInfo = new PlayerCard { Position = new Vector2(0, -56), Clicked = OpenAllySelection }),
            (allySkills = new Label
            {
                Name = "skills", Style = Lettering.Small, Width = Inside, Height = 36, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, -123),
            }),
            (company = new Label
            {
                Name = "company", Style = Lettering.Small, Width = Inside, Height = 36, Wraps = true,
                Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -165),
            }),
            (allyToggle = new TealButton
            {
                Name = "choose ally", Icon = "AccountPlus", Width = 190, Height = 62, Position = new Vector2(95 - Inside / 2, -221),
                Clicked = OpenAllySelection,
            }),
            (go = new PriceButton
            {
                Name = "go", Caption = "MarchOn", Icon = "FlagVariant", IsWayOn = true, Width = 262, Height = 62,
                Position = new Vector2(Inside / 2 - 131, -221), Clicked = Commit,
            }),
        },
    };

    private void Choose(int level)
    {
        ButtonSFX.Tip();
        // The offer was another one.
        (difficulty, levelBonus.IsTaken) = (Math.Clamp(level, 0, Hardest), false);
        Refresh();
    }

    private void SetAlly(PlayerInfo? friend)
    {
        ally = friend;
        Refresh();
    }

    private void Refresh()
    {
        title.Text = Caption.Get("Yard_stage", $"{areaID}-{quest.id}", quest.Title);
        go.ShowActionPoints(price = StageCosts.Of(quest, areaID));
        UserDataObject? account = ClientData.instance.userData;
        TeamArrangement team = Team;
        Hindrance? reason = account?.WhyNotSetOut(team.Front, quest.PlacesForTeam);
        go.Enabled = reason is null && (quest.PlacesForTeam == 0 || team.Front.Count > 0);
        string name = Caption.Get("Deploy_company", $"{(account?.teamCurrent ?? 0) + 1}"), note = SettingOut.NoteOn(team, quest, reason);
        company.Text = note == "" ? name : $"{name}. {note}";
        company.Color = go.Enabled ? Palette.Umber : Palette.Brick;
        signs.Text = string.Join("   ", StageCosts.SignsOf(quest));
        (easier.Enabled, harder.Enabled) = (difficulty > 0, difficulty < Hardest);
        difficultyLabel.Text = Caption.Get($"Difficulty_{difficulty}");
        // Difficulties that were cleared already are green, with a tick.
        (difficultyLabel.Color, difficultyLabel.Icon) = ClientData.instance.userData?.QuestPassed(areaID, quest.id, difficulty) == true
            ? (Palette.Pine, "CheckBold") : (Palette.Ink, "");
        foes.Show(quest, difficulty);
        levelBonus.Show(quest, difficulty, team.Front);
        allyToggle.SetShown(quest.hasG);
        (allyToggle.Caption, allyToggle.Icon) = ally is null ? ("SelectAlly", "AccountPlus") : ("CallOffAlly", "AccountRemove");
        noAlly.Text = ally is not null ? "" : Caption.Get(quest.hasG ? "QuestDiff_friend" : "QuestDiff_noFriend");
        allyInfo.SetShown(ally is not null);
        allySkills.Text = string.Join(
            ", ", (ally?.Shown?.Skills ?? []).Take(3).Select(static skill => Caption.Get($"Skill_{skill}")));
        if (ally is not null)
            allyInfo.Show(ally, SelectAllyPage.LineOf(ally), false);
    }
}
