using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The open rooms for a hill. The gold key enters the chosen room, or finds one by itself.</summary>
public sealed class RaidSearchPage : UIFramePage
{
    private const float Gap = 6;

    /// <summary>Seconds after which the rooms are listed anew, since they come and go, and friends look for each other's.</summary>
    private const float ListsEvery = 12;

    private List<RaidHill> raidPairList = [];
    private IReadOnlyList<RaidHill>? shownHills;
    private int raidPairListPickIndex = -1;
    private Chooser<OpenRoom, RaidCard> raidList = null!;
    private RaidBossSheet boss = null!;
    private Label about = null!;
    private GoldButton join = null!;

    public override string URL => "/raidsearchpage/";

    public override string positionURL => RaidPage.Address;

    private RaidHill? Hill => raidPairList.ElementAtOrDefault(raidPairListPickIndex);

    /// <summary>The hill that suits the player best; the one that is shown when others have come since the hills were listed.</summary>
    private RaidHill? BestHill => RaidHill.BestOf(raidPairList) ?? Hill;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        // The room that the player has searched is gone after the raid.
        raidList.Head.Search.Value = "";
        CatchUp();
    }

    public override void CatchUp() => ListAnew(OpeningList());

    /// <summary>Lists the rooms of a hill when the page opens next.</summary>
    public void BeginWith(RaidHill hill)
    {
        raidPairList = RaidHill.Now;
        raidPairListPickIndex = raidPairList.FindIndex(one => (one.Area, one.Quest.id) == (hill.Area, hill.Quest.id));
    }

    /// <param name="chosen">The position of the hill whose rooms are listed.</param>
    public void Show(IReadOnlyList<RaidHill> hills, int chosen, IReadOnlyList<OpenRoom> rooms)
    {
        boss.SetShown(hills.Count > 0);
        raidList.Records = rooms;
        if (hills.Count == 0)
        {
            raidList.List.Empty.Caption = "Raid_noHills";
            return;
        }
        ShowHills(hills, chosen);
        boss.Show(hills[chosen]);
        ShowChoice();
    }

    /// <summary>Shows the hills to choose from. Their keys stay when only the rooms are new, since one may be held down.</summary>
    private void ShowHills(IReadOnlyList<RaidHill> hills, int chosen)
    {
        ChoiceRow<SignChip>? former = raidList.Head.Kinds;
        if (former is not null && hills == shownHills)
        {
            former.Current = chosen;
            return;
        }
        shownHills = hills;
        raidList.Head.Kinds = new ChoiceRow<SignChip>([.. hills.Select(static (hill, i) => new SignChip
        {
            Name = $"hill {i}", Sign = $"icon.Numeric{i + 1}Circle", Text = hill.Name, Value = hill.Quest.id,
        })])
        {
            Name = "hills", Current = chosen, Chosen = FilterRaidList,
        };
        former?.Object.Destroy();
    }

    protected override void Build()
    {
        Depth = 20;
        Children.Add(raidList = new(
            SectionPage.Frame, new(RaidCard.CardWidth, RaidCard.CardHeight + Gap), static press => new RaidCard { Clicked = press },
            static (card, room, isChosen) => card.Setup(room, isChosen))
        {
            Name = "rooms", NameOf = static room => $"{room.Number} {room.About} {room.Host.Name}", Changed = ShowChoice,
            Position = new Vector2(ListAndSheet.ListX, 0), List = { Empty = { Caption = "Raid_noRooms" } },
            NotFoundCaption = "Raid_notFound", IsSame = static (one, other) => one.Number == other.Number, CanLetGo = true,
        });
        raidList.Head.Offer(order: false, filter: true);
        (raidList.Head.Filter.Icon, raidList.Head.Filter.Clicked) = ("Refresh", RefreshRaidList);
        raidList.Head.Search.Submitted = SearchRoom;
        Children.Add(boss = new RaidBossSheet(
            about = new Label
            {
                Name = "about", Style = Lettering.Body.At(16), ReadsMarks = false, Width = RaidBossSheet.Inside, Height = 52, Wraps = true,
                MaxLines = 2, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -108),
            },
            join = new GoldButton
            {
                Name = "join", Width = RaidBossSheet.Inside, Position = new Vector2(0, SectionPage.Frame.FootLine), Clicked = Join,
            }));
    }

    private void ShowChoice()
    {
        OpenRoom? room = raidList.Current;
        about.Text = room is not null ? room.About
            : BestHill is { } best && best != Hill ? Caption.Get("Raid_elsewhere", best.Name, $"{best.Level}")
            : Caption.Get("Raid_four");
        (join.Text, join.Icon) =
            room is null ? (Caption.Get("Raid_joinAny"), "AccountMultiplePlus") : (Caption.Get("Raid_join", room.Number), "DoorOpen");
        join.Enabled = room?.IsFull != true;
    }

    private void RefreshRaidList()
    {
        ButtonSFX.Ok();
        ListAnew(QueryRaidRoom());
    }

    private void FilterRaidList(int hill)
    {
        ButtonSFX.Ok();
        raidPairListPickIndex = hill;
        ListAnew(QueryRaidRoom());
    }

    private void ListAnew(IEnumerator rooms)
    {
        StartRoutine("list", rooms);
        // Rooms that are still on their way may belong to another hill.
        StartRoutine("follow", FollowRooms());
    }

    private void Join()
    {
        OpenRoom? room = raidList.Current;
        if ((room is null ? BestHill : Hill) is { } hill && hill.HasOil())
            StartOnce("join", room is null ? JoiningAuto(hill) : RaidRoom.Join(room.Room.roomUID, RaidWaitingPage.Open));
    }

    /// <summary>Finds the raids of the moment, and the rooms of the one that suits the player best.</summary>
    private IEnumerator OpeningList()
    {
        raidPairList = RaidHill.Now;
        if (Hill is null && BestHill is { } best)
            raidPairListPickIndex = raidPairList.IndexOf(best);
        yield return QueryRaidRoom(besides: RaidHill.Fetch(hills => raidPairList = hills));
    }

    private IEnumerator FollowRooms()
    {
        while (true)
        {
            yield return Wait.RealSeconds(ListsEvery);
            if (Hill is not null && raidList.Head.Search.Value == "" && !UIFrameManager.HasCloseUp)
                yield return QueryRaidRoom(isQuiet: true);
        }
    }

    /// <param name="isQuiet">Whether the player does not wait for the list.</param>
    /// <param name="besides">What else is fetched at the same time.</param>
    private IEnumerator QueryRaidRoom(bool isQuiet = false, IEnumerator? besides = null)
    {
        if (Hill is not { } hill)
        {
            Show([], 0, []);
            yield break;
        }
        Reply<List<RoomObject>> reply = new();
        yield return CoroutineHub.AtOnce(Server.Do(new ListRooms { areaID = hill.Area, questID = hill.Quest.id }, reply, isQuiet), besides);
        if (reply.IsGood || !isQuiet)
            yield return ShowRooms(reply.Value ?? [], isQuiet);
    }

    private IEnumerator ShowRooms(List<RoomObject> rooms, bool isQuiet = false) => OpenRoom.Describe(rooms, open =>
    {
        OpenRoom? chosen = raidList.Current;
        if (isQuiet)
            raidList.List.InPlace(List);
        else
            List();
        // The key beside the list does something else now.
        if (isQuiet && chosen is not null && raidList.Current is null)
            Pointer.Rest();

        void List() => Show(raidPairList, raidPairListPickIndex, open);
    }, isQuiet);

    /// <summary>Chooses the room that the player has searched. One for another hill is found by its number.</summary>
    private void SearchRoom(string words)
    {
        if (raidList.List.Records is [var found])
            raidList.Choose(found);
        else if (raidList.List.Records.Count == 0 && int.TryParse(words, out _))
            ListAnew(SearchingRoom(RaidCard.RoomPrefix + words.Trim()));
    }

    private IEnumerator SearchingRoom(string roomUID)
    {
        Reply<RoomObject> reply = new();
        yield return Server.Do(new GetRoom { roomUID = roomUID }, reply);
        if (reply.Value is { start: false } room)
        {
            int hill = raidPairList.FindIndex(hill => (hill.Area, hill.Quest.id) == (room.areaID, room.questID));
            raidPairListPickIndex = hill >= 0 ? hill : raidPairListPickIndex;
            yield return ShowRooms([room]);
            raidList.ChooseOrFirst(static _ => true);
        }
        else if (reply.IsGood)
        {
            Message.Tell(Caption.Get("Raid_title"), Caption.Get("error_RoomNotFound"));
        }
    }

    /// <summary>Enters the last room of a hill that has a free place. Without any, the player can open a room.</summary>
    private static IEnumerator JoiningAuto(RaidHill hill)
    {
        Reply<List<RoomObject>> reply = new();
        yield return Server.Do(new ListRooms { areaID = hill.Area, questID = hill.Quest.id }, reply);
        if (reply.Value?.FindLast(static room => room.member.Count < RaidCard.MaxMember) is { } open)
            yield return RaidRoom.Join(open.roomUID, RaidWaitingPage.Open);
        else if (reply.IsGood)
            Message.Ask(
                Caption.Get("Raid_title"), Caption.Get("RaidNotFound"), static () => UIFrameManager.GoAside(RaidPage.Address + "open"));
    }
}
