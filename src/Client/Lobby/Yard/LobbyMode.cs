using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Themes;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>
/// The lobby as a place to look around in: the company's yard, and the hall with the players of the same room. Icons over its objects open
/// the windows of the older lobby.
/// </summary>
public sealed partial class LobbyMode : UIFramePage
{
    private const string Home = "Themes/Yard", Hall = "Themes/GuildHall";

    private readonly Dictionary<string, FlyingIconObject> icons = [];
    private LobbySceneRoot? place;

    public override string URL => "/yard/";

    public override string positionURL => URL;

    /// <summary>Whether the hall is shown instead of the yard.</summary>
    public bool IsAtGuild { get; private set; }

    protected override float FadeOut => 0.2f;

    public FlyingIconObject this[string id] => icons[id];

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        BaseLobbyMode.instance?.Place.Hide();
        nextStageButton.Setup();
        FreezeScene(false);
        Look(atGuild: false);
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        place?.Destroy();
        place = null;
        BaseLobbyMode.instance?.Place.Show();
        base.OnClose();
    }

    /// <summary>Shows the hall, or the yard with the company.</summary>
    public void Look(bool atGuild)
    {
        IsAtGuild = atGuild;
        place?.Destroy();
        PopupLayer.Object.DestroyChildren();
        place = Templates.Find(atGuild ? Hall : Home)!.Copy<LobbySceneRoot>(Object);
        place.Object.Add(new YardView(place) { Moved = () => dragHint.FadeTo(0, Motion.Page) });
        if (!atGuild)
            LobbyPlace.Gather(place.unitSpots);
        homeSetParent.SetShown(!atGuild);
        guildSetParent.SetShown(atGuild);
        nextStageButton.SetShown(!atGuild);
        Head.Caption = atGuild ? "Yard_hall" : "Yard_title";
        (LobbySwitchGuildButton.Caption, LobbySwitchGuildButton.Icon) = atGuild ? ("GoHome", "HomeVariant") : ("GoGuild", "ShieldCrown");
    }

    /// <summary>Places the authors of the latest posts in the hall, each player once.</summary>
    public void ShowRoom(IEnumerable<ChatPost> posts)
    {
        foreach ((ChatPost post, SceneObject spot) in posts.DistinctBy(static post => post.Author.UID).Zip(place!.unitSpots))
            LobbyPlace.Stand(post.Author.Profile, spot)?.Add(new GuildUnit(post, PopupLayer));
    }

    /// <summary>Hides the icons and stops the view while a window is open.</summary>
    private void FreezeScene(bool isFrozen)
    {
        front.SetShown(!isFrozen);
        place?.Object.Get<YardView>().SetEnabled(!isFrozen);
    }

    private void OpenSettings()
    {
        FreezeScene(true);
        SystemPanel.Show();
    }

    private void Enter(Action door)
    {
        ButtonSFX.Ok();
        door();
        if (UIFrameManager.GetPageFromURL(UIFrameManager.GetCurrentURL) is not LobbyPanel window)
            return;
        FreezeScene(true);
        window.Back = () => FreezeScene(false);
    }
}
