using Vellmarch.Client.Lobby.Expeditions;
using Vellmarch.Client.Lobby.Guilds;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The buttons to the sections of the lobby, at the lower edge.</summary>
public sealed class BottomIconPage : UIFramePage
{
    private const float Step = 150;

    /// <summary>Where marks stand on a button.</summary>
    private static readonly Vector2 AtCorner = new(40, 36);

    /// <summary>The sections: the name in the server's switches, the icon, the background, and the page.</summary>
    private static readonly (string Name, string Icon, string Ground, string URL)[] Places =
    [
        ("home", "Home", "meadow", "/homepage/"), ("quest", "MapLegend", "wheat", "/questpage/"),
        ("units", "AccountGroup", "water", "/teampage/"),
        ("armory", "ShieldSword", "stone", "/backpackpage/"), ("guild", "Castle", "lavender", "/knightspage/"),
        ("arena", "SwordCross", "clay", "/arenalobby/"), ("summon", "Creation", "night", "/gachapage/"),
        ("market", "Store", "rose", "/shoppage/"),
    ];

    public override string URL => "/bottomicon/";

    protected override bool IsFrame => true;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        foreach ((string Name, string Icon, string Ground, string URL) place in Places)
            Object.FindBelow(place.Name)?.Get<PlaceButton>()?.IsHere = UIFrameManager.activePage?.positionURL == place.URL;
        ShowReached();
    }

    /// <summary>Shows how far the player has come: which places are closed, and which have little for them yet.</summary>
    private void ShowReached()
    {
        foreach ((string Name, string Icon, string Ground, string URL) place in Places)
        {
            SceneObject? key = Object.FindBelow(place.Name);
            key?.Get<PlaceButton>()?.IsQuiet = LaterPlaces.IsQuiet(place.Name);
            key?.Get<ButtonStateCheck>()?.CheckBtnState();
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        UIFrameManager.ins?.proxyList.AddRange(Object.GetAllBelow<ButtonController>(hiddenToo: true));
    }

    protected override void Build()
    {
        Depth = 20;
        Children.Add(new Sprite
        {
            SpriteName = "bar.bottom", Height = Measures.BottomBarHeight, Touchable = true,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
        });
        for (int i = 0; i < Places.Length; i++)
            Children.Add(Place(Places[i], (i - (Places.Length - 1) / 2f) * Step));
        Object.FindBelow("quest")!.Get<PlaceButton>()!.MarkNews(AtCorner, ExpeditionPanel.News);
        Object.FindBelow("guild")!.Get<PlaceButton>()!.MarkNews(AtCorner, EventQueueObject.GuildNews, LetterBox.News);
        Parts.Add(new Follows(Topic.Account | Topic.Guild, LetterBox.Remind));
        Parts.Add(new Follows(Topic.Account, ShowReached));
    }

    private static PlaceButton Place((string Name, string Icon, string Ground, string URL) place, float x)
    {
        Label opensAt = new() { Name = "opens at", Style = Lettering.Small.In(Palette.Gleam).Outlined(), Position = new Vector2(0, -4) };
        return new PlaceButton
        {
            Name = place.Name, Icon = place.Icon, Ground = place.Ground, Text = Label.TextOf("Place_" + place.Name) ?? place.Name,
            Position = new Vector2(x, 0),
            Parts = { new Anchor { Bottom = new Edge(0) }, new ButtonController { goURL = place.URL, leavesSection = true },
                new ButtonStateCheck { key = place.Name, tips = opensAt, hintLabel = opensAt } },
            Children = { opensAt },
        };
    }
}
