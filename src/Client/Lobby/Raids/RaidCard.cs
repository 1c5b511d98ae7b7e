using Vellmarch.Client.Lobby.People;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>An open room, with the player who has created it.</summary>
/// <param name="Since">The time since the room was opened, in words.</param>
public sealed record OpenRoom(RoomObject Room, PlayerInfo Host, string Since)
{
    public string Number => RaidCard.NumberOf(Room);

    public string About => Room.description != "" ? Room.description : Caption.Get("Raid_noWords");

    public bool IsFull => Room.member.Count >= RaidCard.MaxMember;

    /// <summary>Fetches the hosts of rooms.</summary>
    /// <param name="found">Called with the rooms whose host is known.</param>
    /// <param name="isQuiet">Whether the player does not wait for them.</param>
    public static IEnumerator Describe(List<RoomObject> rooms, Action<List<OpenRoom>> found, bool isQuiet = false)
    {
        yield return OtherPlayers.Fetch([.. rooms.Select(static room => room.hostID).Distinct()], hosts => found(
        [
            .. from room in rooms
               let host = hosts.Find(host => host.UID == room.hostID)
               where host is not null
               let minutes = Math.Max(0, (int)(ClientData.ServerNow - room.createdAt).TotalMinutes)
               select new OpenRoom(room, host, Caption.Get(minutes == 0 ? "Raid_justOpened" : "Raid_since", $"{minutes}")),
        ]), isQuiet);
    }
}

/// <summary>An entry of the list of rooms: its members, and how many are still missing. Full rooms are pale.</summary>
public sealed class RaidCard : Slip
{
    public const int MaxMember = RaidRules.MostMembers;

    /// <summary>What stands before the number in a room's id.</summary>
    public const string RoomPrefix = "RoomUID";

    public const float CardWidth = 684, CardHeight = 78;

    private const float PlaceStep = 26, TextLeft = 88 - CardWidth / 2, TextWidth = 406, End = CardWidth / 2 - 26;

    private readonly PortraitCard Host;
    private readonly Label IDLabel, RoomInfoLabel, TimeLabel, PersonCountLabel;
    private readonly Sprite[] places = new Sprite[MaxMember];

    public RaidCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(Host = new PortraitCard
        {
            Name = "host", Width = 60, Height = 64, Touchable = false, Position = new Vector2(44 - CardWidth / 2, 0),
        });
        Children.Add(RoomInfoLabel = Line("about", Lettering.Strong, 14));
        Children.Add(IDLabel = Line("number", Lettering.Label, -14));
        for (int i = 0; i < MaxMember; i++)
            places[i] = new Sprite { Width = 24, Height = 24, Position = new Vector2(End - 142 + i * PlaceStep, 12) };
        Children.Add(places);
        Children.Add(PersonCountLabel = new Label
        {
            Name = "members", Style = Lettering.Number, Width = 46, Pivot = Pivot.Right, Position = new Vector2(End, 12),
        });
        Children.Add(TimeLabel = new Label
        {
            Name = "since", Style = Lettering.Small, Pivot = Pivot.Right, Position = new Vector2(End, -16),
        });
    }

    public static string NumberOf(RoomObject room) => room.roomUID[RoomPrefix.Length..];

    public void Setup(OpenRoom room, bool isChosen)
    {
        int count = room.Room.member.Count;
        (Name, IsChosen) = ($"room {room.Number}", isChosen);
        Host.ShowLeader(room.Host);
        (RoomInfoLabel.Text, IDLabel.Text) = (room.About, Caption.Get("Raid_roomOf", room.Number, room.Host.Name));
        (PersonCountLabel.Text, TimeLabel.Text) = ($"{count} / {MaxMember}", room.IsFull ? Caption.Get("Raid_full") : room.Since);
        for (int i = 0; i < MaxMember; i++)
            (places[i].SpriteName, places[i].Color) =
                i < count ? ("icon.Account", Palette.Jade.Darker(0.15f)) : ("icon.AccountOutline", Palette.Wheat);
        // Full rooms stay readable, since friends look for their numbers.
        Alpha = room.IsFull ? 0.72f : 1;
    }

    private static Label Line(string name, Engine.Interface.Text.TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = TextWidth, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
        Position = new Vector2(TextLeft, y),
    };
}
