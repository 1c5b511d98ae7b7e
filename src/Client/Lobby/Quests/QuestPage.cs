namespace Vellmarch.Client.Lobby.Quests;

/// <summary>The quests, with a tab for each kind. "/questpage/3/2#1" leads to a stage at one of its difficulties.</summary>
public sealed class QuestPage : TabPage
{
    /// <summary>The tabs, in the order of the categories in the table of areas.</summary>
    private static readonly TabLink[] Tabs =
    [
        new("/mainsection/", "questtabpage_0"), new("/branchsection/", "questtabpage_1"), new("/irregularsection/", "questtabpage_2"),
        new("/gaidensection/", "questtabpage_3"), new("/guildsection/", "questtabpage_4"), new("/trainingsection/", "questtabpage_5"),
    ];

    public const string Address = "/questpage/";

    public override string URL => Address;

    protected override string Outlook => "quests";

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Place_quest";

    protected override string Lesson => "OpenQuest";

    /// <summary>Adds the pages of the section to the router, with those tabs that have any content.</summary>
    public static void AddTo(UIFrameManager router)
    {
        router.Add(new QuestPage());
        router.Add(new Deploy.DeployPage());
        router.Add(new Expeditions.ExpeditionPanel());
        router.Add(new Deploy.APRecoverPage());
        foreach (QuestCategory tab in new[] { QuestCategory.main, QuestCategory.branch, QuestCategory.irregular, QuestCategory.guild,
            QuestCategory.training })
            router.Add(new QuestSectionPage(Tabs[(int)tab].URL, tab));
    }

    protected override void Build()
    {
        base.Build();
        Head.TitleRoom = 160;
        Parts.Add(new SwitchBGM { BGMPath = "base2", fadeIn = 1, fadeOut = 1 });
        for (int i = 0; i < Tabs.Length; i++)
            Row.Choices[i].Children.Add(new ActivityHintStageAp((QuestCategory)i) { Position = new Vector2(0, 33) });
        TealButton errands = new()
        {
            Name = "errands", Caption = "Journey_title", Icon = "BagPersonal", Width = 170, Height = Measures.Touch,
            Position = new Vector2(-296, 0),
            Parts =
            {
                Anchor.Upright(top: 82), new ButtonController { goURL = "/expeditionpage/", comesBack = true },
            },
        };
        errands.MarkNews(new Vector2(80, 20), Expeditions.ExpeditionPanel.News);
        Children.Add(errands);
    }

    protected override void OpenLink(string[] param)
    {
        if (QuestLink.Read(param) is { } link)
            link.Open(this);
        else
            base.OpenLink(param);
    }
}
