using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The page of the yard's company icon: a unit of the team greets the player, beside the ways to the other pages.</summary>
public sealed class TeamMode : YardPanel
{
    private const float WayWidth = 586, WayHeight = 96, WayStep = 106;

    public override string URL => "/teammode/";

    public static void Open() => Open<TeamMode>();

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (UIFrameManager.GetOrAddPage<SwitchContentPage>() is not { } pane)
            return;
        UIFrameManager.GoURL(pane.URL + "team/");
        pane.SetupPortraitGossip(SwitchContentPage.ListType.Teammate);
        ButtonSFX.Tip();
    }

    public override void OnClose()
    {
        UIFrameManager.GetPage<SwitchContentPage>()?.Close();
        base.OnClose();
    }

    protected override void Build()
    {
        base.Build();
        Head.Caption = "icon_team";
        Children.Add(new PaperPanel
        {
            Name = "company", Width = WayWidth + 60, Position = new Vector2(-293, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop(
                    MakeWay(0, "units", "Place_units", "AccountMultiple", UISelectorChar.Open),
                    MakeWay(1, "team", "Yard_team", "Walk", TeamPanel.Open),
                    MakeWay(2, "teams", "Teams", "AccountGroup", UISelectTeam.Open),
                    MakeWay(3, "skills", "Arms_skills", "Creation", UIFrameManager.Open<UISelectorSkill>),
                    MakeWay(4, "library", "Library", "BookOpenVariant", UISelectorChar.OpenCharLibrary)),
            },
        });
    }

    private static Slip MakeWay(int number, string name, string caption, string icon, Action open) => new()
    {
        Name = name, Width = WayWidth, Height = WayHeight, Position = new Vector2(0, 2 * WayStep - number * WayStep),
        Clicked = open,
        Children =
        {
            new RoundButton { Name = "sign", Icon = icon, Diameter = 60, Touchable = false, Position = new Vector2(52 - WayWidth / 2, 0) },
            new Label
            {
                Name = "title", Caption = caption, Style = Lettering.Heading, Pivot = Pivot.Left,
                Position = new Vector2(104 - WayWidth / 2, 16),
            },
            new Label
            {
                Name = "about", Caption = "Yard_about_" + name, Style = Lettering.Label, Width = WayWidth - 130, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(104 - WayWidth / 2, -18),
            },
        },
    };
}
