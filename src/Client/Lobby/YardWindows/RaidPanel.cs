using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Raids;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The rooms for one raid, or the members of the room that the player is in, in the yard.</summary>
public sealed class RaidPanel : YardWindow
{
    private const float Inside = RaidCard.CardWidth, KeyLine = -268, KeyRoom = 90, HillHeight = 96, HillLine = 188, Left = 98 - Inside / 2;

    private RecordList<OpenRoom, RaidCard> hosts = null!;
    private RecordList<RaidMember, PlayerCard> members = null!;
    private Slip hillSlip = null!;
    private PortraitCard hillCard = null!;
    private Label hillName = null!, hillNote = null!;
    private EnamelButton create = null!, start = null!;
    private RaidHill? hill;
    private RaidRoom? room;

    public override string URL => "/raidpanel/";

    protected override string Lesson => "OpenRaidPage";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine(nameof(Setup), Setup());
    }

    public override void OnClose()
    {
        base.OnClose();
        room?.Leave();
        room = null;
    }

    protected override void LeaveFor(Action go) => RaidRoom.AskToLeave(room, () =>
    {
        Close();
        go();
    });

    protected override Panel BuildWindow() => MakeWindow(
        "raids", "RaidPanel_search", Inside, 640,
        hillSlip = new Slip
        {
            Name = "hill", Width = Inside, Height = HillHeight, Touchable = false, Position = new Vector2(0, HillLine),
            Children =
            {
                (hillCard = new PortraitCard
                {
                    Name = "sleeper", Width = 72, Height = 78, Touchable = false, Position = new Vector2(48 - Inside / 2, 0),
                }),
                (hillName = new Label
                {
                    Name = "hill name", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(Left, 14),
                }),
                (hillNote = new Label
                {
                    Name = "hill note", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Left, -18),
                }),
            },
        },
        hosts = new(new(Inside, RaidCard.CardHeight + 6, PerLine: 1), MakeRoom, static (card, room) => card.Setup(room, isChosen: false))
        {
            Name = "rooms", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
            Parts = { Fill(above: HillHeight + 10, below: KeyRoom) }, EmptyIcon = "DoorOpen",
        },
        members = new(
            new(Inside / 2, PlayerCard.CardHeight + 8, PerLine: 2), static () => new PlayerCard(),
            static (card, member) => card.Show(member.Player, member.Player.Leader.GetLocalName(member.Player.Profile), member.IsHost))
        {
            Name = "members", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
            Parts = { Fill(above: HillHeight + 10, below: KeyRoom) },
        },
        create = new GoldButton
        {
            Name = "create", Caption = "Raid_open", Icon = "DoorOpen", Width = 300, Height = 56, Position = new Vector2(0, KeyLine),
            Clicked = CreateNewRaid,
        },
        start = new GoldButton { Name = "start", Width = 300, Height = 56, Position = new Vector2(0, KeyLine), Clicked = StartRaid });

    /// <summary>Finds the raid that suits the player best, and its rooms.</summary>
    private IEnumerator Setup()
    {
        ShowState();
        yield return RaidHill.Fetch(hills =>
        {
            hill = RaidHill.BestOf(hills);
            hosts.Empty.Caption = hill is null ? "Raid_noHills" : "Raid_noRooms";
        });
        yield return UpdateRoom();
    }

    private IEnumerator UpdateRoom()
    {
        ShowState();
        if (hill is not { } raid)
            yield break;
        Reply<List<RoomObject>> reply = new();
        yield return Server.Do(new ListRooms { areaID = raid.Area, questID = raid.Quest.id }, reply);
        if (reply.Value is { } rooms)
            yield return OpenRoom.Describe(rooms, open => hosts.Records = open);
    }

    private void ShowState()
    {
        bool isInside = room is not null;
        Title.Caption = isInside ? "RaidPanel_waiting" : "RaidPanel_search";
        hosts.SetShown(!isInside);
        members.SetShown(isInside);
        create.SetShown(!isInside);
        create.Enabled = hill is not null;
        ShowHill();
        start.SetShown(isInside);
        if (room is null)
            return;
        members.Records = room.Members;
        (start.Enabled, start.Text) = (room.IsHost, Caption.Get(room.IsHost ? "Raid_start" : "Raid_hostStarts"));
    }

    private void ShowHill()
    {
        hillSlip.SetShown(hill is not null);
        if (hill is null)
            return;
        hillCard.Fill(ShownUnit.AtBest(hill.Unit));
        (hillCard.Level, hillName.Text) = (hill.Level, hill.Name);
        hillNote.Text = Caption.Get("Raid_hillNote", $"{hill.Level}", $"{hill.Cost}", $"{hill.PointsFor(isHost: room?.IsHost == true)}");
    }

    private RaidCard MakeRoom()
    {
        RaidCard card = new();
        card.Clicked = () =>
        {
            if (hill?.HasOil() == true)
                StartOnce("enter", RaidRoom.Join(hosts.RecordOf(card).Room.roomUID, Enter));
        };
        return card;
    }

    private void CreateNewRaid()
    {
        if (hill?.HasOil() == true)
            StartOnce("enter", RaidRoom.Create(hill, "", Enter));
    }

    private void Enter(RaidRoom entered)
    {
        room = entered;
        room.Changed = ShowState;
        room.Ended = EndRoom;
        room.WayBack = LobbyMode.HallAddress;
        ShowState();
    }

    private void StartRaid()
    {
        if (room is { } meeting)
            meeting.AskToStart(withNeighbours => StartOnce("start", meeting.Start(withNeighbours)));
    }

    /// <summary>Leaves the room, or closes the panel from the list of rooms.</summary>
    protected override void Leave()
    {
        if (room is null)
        {
            Cancel();
            return;
        }
        ButtonSFX.Cancel();
        RaidRoom.AskToLeave(room, () =>
        {
            room?.Leave();
            room = null;
            StartRoutine("list", UpdateRoom());
        });
    }

    /// <param name="reason">Why the player is no longer in the room; "" when the battle begins.</param>
    private void EndRoom(string reason)
    {
        room = null;
        if (reason == "")
        {
            Close();
            return;
        }
        Message.Tell(Caption.Get("Raid_title"), reason);
        StartRoutine("list", UpdateRoom());
    }
}
