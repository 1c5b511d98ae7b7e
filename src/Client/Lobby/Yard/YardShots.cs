using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>Pictures of the lobby as a place to look around in.</summary>
public static class YardShots
{
    private static readonly ChatPost[] Room =
    [
        Say("Ferris", 1, 4, "Not mine."), Say("Isolde", 0, 7, "Soup is ready."),
        Say("Old Bartholomew", 1, 9, "Has anybody seen a bridge?"), Say("Rosalind", 0, 2, "Whose goat is this?"),
        Say("Tamsin", 0, 11, "It came with the soup."),
    ];

    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("yard", static () => Open());
        Shots.AddPage("yard-moved", static () => Open().Object.GetBelow<YardView>()!.OnDrag(new Vector2(-260, 120)));
        Shots.AddPage("yard-parcels", UIFrameManager.Open<LobbyMode>, "icon_gift");
        Shots.AddPage("yard-settings", UIFrameManager.Open<LobbyMode>, "icon_sys");
        Shots.AddPage("yard-hall", EnterHall);
    }

    private static LobbyMode Open()
    {
        UIFrameManager.Open<LobbyMode>();
        ClientFlag.SetNew("newGift", true);
        ClientFlag.SetNew("newPost", true);
        return UIFrameManager.GetPage<LobbyMode>()!;
    }

    private static void EnterHall()
    {
        LobbyMode yard = Open();
        yard.Look(atGuild: true);
        yard.ShowRoom(Room);
        GuildUnit[] people = [.. yard.Object.GetAllBelow<GuildUnit>()];
        people[1].Say();
        people[3].Say();
    }

    private static ChatPost Say(string name, int gender, int look, string words) => new(
        new PlayerInfo(
            new AvatarObject
            {
                name = name, UID = name, gender = gender, hairID = look, faceID = look % 4 + 1, clothesID = look, hairColorID = look % 10,
                skinColorID = look % 5, eyesColorID = look % 6,
            },
            new UnitObject(), Relation.Stranger) { Level = 12 + look },
        words, "");
}
