using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>
/// The lobby as a place to look around in: the company's yard, and the hall with the players of the same room. Icons over its objects open
/// the windows of the yard.
/// </summary>
public sealed partial class LobbyMode : UIFramePage
{
    /// <summary>The addresses of the yard and of its hall, to which their battles lead back.</summary>
    public const string Address = "/yard/", HallAddress = Address + HallWord;

    private const string HallWord = "hall";

    private const string Home = "Themes/Yard", Hall = "Themes/GuildHall", HallMusic = "adventurer_club";

    /// <summary>The people who are always in the hall, with the files of their lines. They have the last spots there.</summary>
    private static readonly (int Unit, string Lines)[] Regulars = [(2044, "oldmoss"), (2038, "posset")];

    /// <summary>The places whose windows icons open here. The world closes both doors together.</summary>
    private static readonly Dictionary<string, string> Places = new()
    {
        ["icon_quest"] = "/questpage/", ["icon_team"] = "/teampage/", ["icon_shop"] = "/backpackpage/", ["icon_gacha"] = "/gachapage/",
        ["icon_pvp"] = "/arenalobby/", ["icon_raid"] = "/raidpage/",
    };

    private readonly Dictionary<string, FlyingIconObject> icons = [];
    private readonly Chatter chatter;
    private LobbySceneRoot? place;

    /// <summary>The units on the spots.</summary>
    private HashSet<int> placed = [];

    /// <summary>The room whose hall is shown.</summary>
    private int room;
    private bool isCovered;

    public LobbyMode()
    {
        chatter = Object.Add(new Chatter
        {
            PopupLayer = PopupLayer, IsSeen = () => this.IsShown() && !isCovered,
            Taken = () => icons.Values.Where(static icon => icon.IsShown()).SelectMany(static icon => icon.Places).Append(Head.WorldBox),
        });
        Parts.Add(new Follows(Topic.Account | Topic.Teams, ShowNewTeam));
    }

    public override string URL => Address;

    public override string positionURL => URL;

    protected override bool CanWait => false;

    /// <summary>Whether the hall is shown instead of the yard.</summary>
    public bool IsAtGuild { get; private set; }

    protected override float FadeOut => 0.2f;

    /// <summary>The windows that are open over the yard.</summary>
    private static IEnumerable<UIFramePage> Windows =>
        UIFrameManager.ins?.Pages.Where(static page => page is (LobbyPanel or YardPanel) && page.IsShown()) ?? [];

    public FlyingIconObject this[string id] => icons[id];

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        // After a battle, the windows that led there are still open.
        foreach (string url in Windows.Select(static page => page.URL).ToArray())
            UIFrameManager.CloseURL(url);
        BaseLobbyMode.instance?.Place.Hide();
        nextStageButton.Setup();
        if (param.ElementAtOrDefault(2) == HallWord)
            StartRoutine("room", EnterHall());
        else
            Look(atGuild: false);
        base.OnOpen(param);
    }

    protected override Action Bookmark()
    {
        string address = IsAtGuild ? HallAddress : Address;
        return () => UIFrameManager.GoURL(address);
    }

    public override void OnClose()
    {
        place?.Destroy();
        place = null;
        hallMusic.Hide();
        IsAtGuild = false;
        BaseLobbyMode.instance?.Place.Show();
        base.OnClose();
    }

    /// <summary>Shows the hall, or the yard with the company.</summary>
    public void Look(bool atGuild)
    {
        (IsAtGuild, room) = (atGuild, ClientData.instance.userData?.room ?? 0);
        place?.Destroy();
        PopupLayer.Object.DestroyChildren();
        place = Templates.Find(atGuild ? Hall : Home)!.Copy<LobbySceneRoot>(Object);
        place.Object.Add(new YardView(place) { Moved = LookAround });
        if (atGuild)
            chatter.Invite(ReceiveRegulars(place.unitSpots[^Regulars.Length..]));
        else
            PlaceTeam();
        hallMusic.SetShown(atGuild);
        homeSetParent.SetShown(!atGuild);
        guildSetParent.SetShown(atGuild);
        nextStageButton.SetShown(!atGuild && nextStageButton.HasNext);
        LobbySwitchGuildButton.IsHome = !atGuild;
        Head.Title = atGuild ? Caption.Get("Yard_hall", $"{room}") : Caption.Get("Yard_title");
    }

    /// <summary>Places the authors of the latest posts in the hall, each player once, instead of those who stand there.</summary>
    /// <param name="posts">The posts, the newest first.</param>
    public void ShowRoom(IEnumerable<ChatPost> posts)
    {
        if (place is null || !IsAtGuild)
            return;
        foreach (GuildUnit former in place.Object.GetAllBelow<GuildUnit>().ToArray())
            former.Leave();
        foreach ((ChatPost post, SceneObject spot) in posts.DistinctBy(static post => post.Author.UID)
            .Zip(place.unitSpots[..^Regulars.Length]))
            LobbyPlace.Stand(post.Author.Profile, spot)?.Add(new GuildUnit(post, PopupLayer));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Windows can open others, so the icons wait until all of them are closed.
        bool wasCovered = isCovered;
        isCovered = Windows.Any();
        if (isCovered == wasCovered)
            return;
        FreezeScene(isCovered);
        // The player may have moved to another room. In the same one, the view stays where it is.
        if (!isCovered && IsAtGuild)
            StartRoutine("room", room == ClientData.instance.userData?.room ? RoomTalk.Read("", ShowLatest) : EnterHall());
    }

    private void LookAround()
    {
        dragHint.FadeTo(0, Motion.Page);
        chatter.Interrupt();
    }

    /// <summary>Hides the icons and stops the view while a window is open.</summary>
    private void FreezeScene(bool isFrozen)
    {
        front.SetShown(!isFrozen);
        place?.Object.Get<YardView>().SetEnabled(!isFrozen);
    }

    private void ShowNewTeam()
    {
        if (!IsAtGuild && !placed.SetEquals(LobbyPlace.Team))
            PlaceTeam();
    }

    private void PlaceTeam()
    {
        placed = [.. LobbyPlace.Team];
        if (place is not null)
            chatter.Invite(LobbyPlace.Gather(place.unitSpots));
    }

    private void SwitchView()
    {
        ButtonSFX.Ok();
        StartRoutine("room", IsAtGuild ? GoHome() : GoToHall());
    }

    private IEnumerator GoHome()
    {
        yield return curtain.FadeOut(hideLabel: true);
        Look(atGuild: false);
        yield return curtain.FadeIn();
    }

    private IEnumerator GoToHall()
    {
        yield return curtain.FadeOut(hideLabel: true);
        Look(atGuild: true);
        yield return curtain.FadeIn();
        Teacher.Explain("EnterGuild", this);
        yield return RoomTalk.Read("", ShowLatest);
    }

    /// <summary>Shows the hall of the room that the player is in now.</summary>
    private IEnumerator EnterHall()
    {
        Look(atGuild: true);
        yield return RoomTalk.Read("", ShowLatest);
    }

    private void ShowLatest(IEnumerable<ChatPost> posts) => ShowRoom(posts.Reverse());

    private IEnumerable<PopupSpeaker> ReceiveRegulars(SceneObject[] spots)
    {
        List<PopupSpeaker> speakers = [];
        foreach (((int unit, string lines), SceneObject spot) in Regulars.Zip(spots))
        {
            if (LobbyPlace.Stand(unit, spot) is { } figure)
                speakers.Add(figure.Add(new TipsSpeaker(lines, PopupLayer) { UnitID = unit }));
        }
        return speakers;
    }

    private static void Enter(string id, Action door)
    {
        ButtonSFX.Ok();
        if (!Places.TryGetValue(id, out string? place) || BaseLobbyMode.IsPlaceOpen(place))
            door();
    }
}
