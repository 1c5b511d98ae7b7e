using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>
/// The room in which the player waits for a raid: its members, their talk, and the connection to it. It lasts as long as the connection,
/// whichever page is open, and leads into the battle when the host starts.
/// </summary>
public sealed partial class RaidRoom
{
    private const int MostPosts = 50;

    /// <summary>Seconds before a lost request is repeated.</summary>
    private const float RetryPause = 1;

    private readonly IRoomConnection line;
    private readonly CustomAction socketAct;
    private readonly Dictionary<string, (PlayerInfo Player, UserDataObject Account)> known = [];
    private readonly List<(string UID, string Words, string Time)> posts = [];
    private List<string> present = [];
    private bool isReading, isStale, isOver;

    /// <summary>Whether the player has entered, and whether the line has been lost since.</summary>
    private bool isIn, isAway;

    private RaidRoom(IRoomConnection line, RoomObject about)
    {
        (this.line, About) = (line, about);
        socketAct = new CustomAction(line);
    }

    /// <summary>The fields of all messages between members.</summary>
    private sealed record RoomMessage(string? UID, string? msg);

    /// <summary>Called when members, helpers or posts have changed.</summary>
    public Action? Changed { get; set; }

    /// <summary>Called when the player is no longer in the room, with the reason in words; "" when the battle begins.</summary>
    public Action<string>? Ended { get; set; }

    /// <summary>The server's description of the room.</summary>
    public RoomObject About { get; private set; }

    public string Number => RaidCard.NumberOf(About);

    public RaidHill? Hill => RaidHill.Find(About.areaID, About.questID);

    /// <summary>Whether the line is lost, and the room looks for the way back.</summary>
    public bool IsReturning { get; private set; }

    /// <summary>How many lines of the chat have arrived.</summary>
    public int Heard { get; private set; }

    public bool IsHost => About.hostID == Own.UID;

    /// <summary>The members, in the order in which they came; server-controlled players come last.</summary>
    public IReadOnlyList<RaidMember> Members => [.. present.Where(known.ContainsKey).Select(Describe)];

    /// <summary>The latest posts, with the newest first.</summary>
    public IReadOnlyList<ChatPost> Posts =>
        [.. posts.Where(post => known.ContainsKey(post.UID))
            .Select(post => new ChatPost(Describe(post.UID).Player, post.Words, post.Time))];

    private static UserDataObject Own => ClientData.instance.userData!;

    private static RaidRecords Lists => ClientData.Raids;

    /// <summary>Opens a room and enters it.</summary>
    /// <param name="entered">Called with the room, unless something went wrong; the player is told what.</param>
    public static IEnumerator Create(RaidHill hill, string description, Action<RaidRoom> entered)
    {
        Reply<RoomObject> opened = new();
        yield return Server.Order(new CreateRoom { areaID = hill.Area, questID = hill.Quest.id, description = description }, opened);
        if (opened.Value is { } room)
            yield return Enter(room, entered);
    }

    /// <summary>Enters the room of another player.</summary>
    /// <param name="entered">Called with the room, unless something went wrong; the player is told what.</param>
    public static IEnumerator Join(string roomUID, Action<RaidRoom> entered)
    {
        Reply<RoomObject> invited = new();
        yield return Server.Order(new JoinRoom { roomUID = roomUID }, invited);
        if (invited.Value is { } room)
            yield return Enter(room, entered);
    }

    private static IEnumerator Enter(RoomObject about, Action<RaidRoom> entered)
    {
        // Listens before it connects, so that it misses neither a member nor the start.
        RaidRoom room = new(SocketUtil.Current, about);
        room.Listen(true);
        SocketUtil.SocketResponse connected = new();
        using (Waiting.Cover())
            yield return SocketUtil.Connecting(about, connected);
        if (connected.error != 0)
        {
            room.Listen(false);
            Tell("ConnectRaidFail", Caption.Get("errorConnectFail"));
            yield break;
        }
        // The host may have started the raid already, or sent the player away.
        if (room.isOver)
            yield break;
        if (!about.sequence.Contains(Own.UID!))
            about.sequence.Add(Own.UID!);
        Lists.raidCache = about;
        room.isIn = true;
        entered(room);
        room.Refresh();
    }

    /// <summary>Asks before the player leaves a room; without one, they go at once.</summary>
    public static void AskToLeave(RaidRoom? room, Action go)
    {
        if (room is null)
            go();
        else
            Message.AskLoss(Caption.Get("Raid_leaveRoom"), Caption.Get("Raid_leaveRoomAsk"), go);
    }

    /// <summary>Leaves the room. The others are told by the server.</summary>
    public void Leave()
    {
        isOver = true;
        Listen(false);
        line.Close();
    }

    // ---- What the player does

    /// <summary>Says something to all, after the way back if the line is lost.</summary>
    public IEnumerator Say(string words)
    {
        int before = TimesSaid(words);
        SocketUtil.SocketResponse response = new();
        yield return Send(RoomWords.Chat, response, ("msg", words));
        while (response.error == SocketUtil.DisconnectedError)
        {
            yield return WaitForLine();
            // The room may have heard them, and only its answer was lost.
            if (isOver || TimesSaid(words) > before)
                yield break;
            yield return Send(RoomWords.Chat, response = new(), ("msg", words));
        }
    }

    private int TimesSaid(string words) => posts.Count(post => post.UID == Own.UID && post.Words == words);

    /// <summary>Chooses the player's unit.</summary>
    public IEnumerator Use(int unit)
    {
        Reply<string> reply = new();
        yield return Server.Do(new UseRoomUnit { unitID = unit, roomUID = About.roomUID }, reply);
        if (reply.IsGood)
            yield return Send(RoomWords.ChooseUnit, ("unitID", $"{unit}"));
        else
            // The page shows the choice already.
            Changed?.Invoke();
    }

    public IEnumerator AskToLeave(RaidMember member) => Send(RoomWords.SendAway, ("UID", member.Player.UID));

    /// <summary>Tells the others that the player has hired a helper.</summary>
    public IEnumerator TellHelper() => Send(RoomWords.HireHelper);

    /// <summary>Asks before the raid starts, and whether server-controlled players should take the free places, if there are any.</summary>
    /// <param name="start">Called with whether they do.</param>
    public void AskToStart(Action<bool> start)
    {
        int missing = RaidCard.MaxMember - Members.Count;
        string question = missing switch { 0 => "Raid_startFull", 1 => "Raid_startOne", _ => "Raid_startSome" };
        Message.AskPrice(Caption.Get("Raid_start"), Caption.Get(question, $"{Hill?.Cost}", $"{missing}"), () => start(missing > 0));
    }

    /// <summary>Starts the raid for all members, if everybody can go, after the way back if the line is lost.</summary>
    /// <param name="withNeighbours">Whether server-controlled players take the free places.</param>
    public IEnumerator Start(bool withNeighbours)
    {
        SocketUtil.SocketResponse response = new();
        yield return Start(withNeighbours, response);
        while (response.error == SocketUtil.DisconnectedError)
        {
            yield return WaitForLine();
            if (isOver)
                yield break;
            // The room prepares another battle for members who have come back.
            yield return Start(withNeighbours, response = new());
        }
        if (response.error != 0)
            Tell("Raid_changed");
    }

    private IEnumerator Start(bool withNeighbours, SocketUtil.SocketResponse response)
    {
        Reply<RaidStart> reply = new();
        yield return Server.Do(new StartStage { roomUID = About.roomUID, withNeighbours = withNeighbours }, reply);
        if (reply.Value is not { } start)
            yield break;
        if (start.msg != "")
        {
            if (start.UID != Own.UID)
                yield return Send(RoomWords.CannotGo, ("UID", start.UID), ("msg", start.msg));
            Tell("Raid_cannotGo", known.GetValueOrDefault(start.UID).Player?.Name ?? "", Refusal.Of(start.msg).Caption);
            yield break;
        }
        // The battle takes its random numbers from its settings. Seed and size only complete the message.
        DateTimeOffset now = Clock.Now;
        using IDisposable wait = Waiting.Cover();
        yield return Send(RoomWords.Begin, response, ("seed", $"{now.Millisecond * 10 + now.Second}"), ("size", $"{now.Day + 2000}"));
    }

    /// <summary>Waits until a lost line is found again, or the player is no longer in the room.</summary>
    private IEnumerator WaitForLine()
    {
        do
            yield return Wait.RealSeconds(RetryPause);
        while (IsReturning && !isOver);
    }

    private IEnumerator Send(string word, params (string Name, string Value)[] fields) =>
        Send(word, new SocketUtil.SocketResponse(), fields);

    private IEnumerator Send(string word, SocketUtil.SocketResponse response, params (string Name, string Value)[] fields)
    {
        Dictionary<string, string> message = new() { ["UID"] = Own.UID! };
        foreach ((string name, string value) in fields)
            message[name] = value;
        return socketAct.Call(word, message, response);
    }

    private static void Tell(string caption, params string[] values) =>
        Message.Tell(Caption.Get("Raid_title"), Caption.Get(caption, values));

    // ---- What the room says

    private void Listen(bool isOn)
    {
        socketAct.Enable(isOn);
        foreach ((string action, Action<SocketUtil.SocketResponse> hear) in (ReadOnlySpan<(string, Action<SocketUtil.SocketResponse>)>)
            [(RoomWords.Lost, OnDisconnect), (RoomWords.HasCome, OnSomeoneConnect), (RoomWords.HasGone, OnSomeoneDisconnect)])
        {
            if (isOn)
                line.AddAction(action, hear);
            else
                line.RemoveAction(action, hear);
        }
        if (!isOn)
            return;
        socketAct.Add(RoomWords.Chat, SomeoneTalk);
        socketAct.Add(RoomWords.ChooseUnit, _ => Broadcast());
        socketAct.Add(RoomWords.ReadAgain, _ => Refresh());
        socketAct.Add(RoomWords.HireHelper, _ => Refresh());
        socketAct.Add(RoomWords.SendAway, OnKickUser);
        socketAct.Add(RoomWords.CannotGo, OnCannotGo);
        socketAct.Add(RoomWords.Begin, OnStartStage);
    }

    /// <summary>Asks all members to read the room's description again. Only the host does, so that it happens once.</summary>
    private void Broadcast()
    {
        if (IsHost)
            CoroutineHub.GetInstance().StartRoutine(Send(RoomWords.ReadAgain));
    }

    private void OnDisconnect(SocketUtil.SocketResponse response)
    {
        isAway = true;
        if (!isIn)
            End(Caption.Get("Raid_lineLost"));
        else if (!IsReturning)
            CoroutineHub.GetInstance().StartRoutine(ComeBack());
    }

    /// <summary>
    /// Looks for the way back, since the room keeps the place for a while. If the battle has begun meanwhile, the room says so first.
    /// </summary>
    private IEnumerator ComeBack()
    {
        IsReturning = true;
        Changed?.Invoke();
        for (double lostAt = Clock.RealTime; isAway && !isOver;)
        {
            // The new line may be lost, too, before this routine goes on.
            isAway = false;
            SocketUtil.SocketResponse response = new();
            yield return line.ComeBack(About.roomUID, RoomWords.StillWaiting - Heard, response);
            if (response.error == 0 || isOver)
                continue;
            isAway = true;
            if (response.error == SocketUtil.NoMemberError || Clock.RealTime - lostAt > RaidTimes.Search)
                End(Caption.Get("Raid_lineLost"));
            else
                yield return Wait.RealSeconds(RetryPause);
        }
        IsReturning = false;
        if (isOver)
            yield break;
        Changed?.Invoke();
        Refresh();
    }

    private void OnSomeoneConnect(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out Presence? came))
            About.sequence = came.UIDList ?? About.sequence;
        Refresh();
    }

    private void OnSomeoneDisconnect(SocketUtil.SocketResponse response)
    {
        if (!Json.TryRead(response.result, out Presence? left))
            return;
        About.member.Remove(left.UID);
        About.sequence = left.UIDList ?? About.sequence;
        if (About.hostID == left.UID)
            About.hostID = About.sequence.FirstOrDefault("");
        Refresh();
    }

    private void OnKickUser(SocketUtil.SocketResponse response)
    {
        if (!Json.TryRead(response.result, out RoomMessage? kicked))
            return;
        if (kicked.UID == Own.UID)
            End(Caption.Get("Raid_sentAway"));
        else if (known.TryGetValue(kicked.UID ?? "", out (PlayerInfo Player, UserDataObject) gone))
            Notice.Show(Caption.Get("KickOutUser", gone.Player.Name));
    }

    /// <summary>Tells the player that the others wait for them, and why.</summary>
    private static void OnCannotGo(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out RoomMessage? told) && told.UID == Own.UID)
            Tell("Raid_waitsForYou", Refusal.Of(told.msg ?? "").Caption);
    }

    private void SomeoneTalk(SocketUtil.SocketResponse response)
    {
        Heard++;
        if (!Json.TryRead(response.result, out RoomMessage? post) || post is not { UID: { } speaker, msg: { Length: > 0 } words })
            return;
        if (words.Length > SocialLimits.Post)
            words = words[..SocialLimits.Post];
        posts.Insert(0, (speaker, words, $"{Clock.Now.LocalDateTime:HH:mm}"));
        if (posts.Count > MostPosts)
            posts.RemoveAt(MostPosts);
        Changed?.Invoke();
    }

    private void End(string reason)
    {
        Leave();
        Ended?.Invoke(reason);
    }

    // ---- The members

    /// <summary>Reads the room's description again, and the data of its members.</summary>
    private void Refresh()
    {
        isStale = true;
        if (!isReading)
            CoroutineHub.GetInstance().StartRoutine(UpdatingRaid());
    }

    private IEnumerator UpdatingRaid()
    {
        isReading = true;
        try
        {
            while (isStale && !isOver)
            {
                isStale = false;
                Reply<RoomObject> reply = new();
                yield return Server.AskQuietly(new GetRoom { roomUID = About.roomUID }, reply);
                if (reply.Ending == Ending.Lost)
                {
                    isStale = true;
                    yield return Wait.RealSeconds(RetryPause);
                }
                // Somebody may have come or left meanwhile: then this description is older than what is known.
                if (isStale || isOver || !reply.IsGood)
                    continue;
                if (reply.Value is not { } room)
                {
                    End(Caption.Get("error_RoomNotFound"));
                    yield break;
                }
                Lists.raidCache = About = room;
                yield return ReadMembers();
            }
        }
        finally
        {
            isReading = false;
        }
    }

    private IEnumerator ReadMembers()
    {
        List<string> members = [.. About.sequence.Union(About.member.Keys)];
        Reply<List<RaidBuffCache>> helpers = new();
        yield return Server.AskQuietly(new GetRaidBuffArr { UIDArr = members }, helpers);
        Lists.raidBuffInfoCaches = helpers.Value ?? Lists.raidBuffInfoCaches ?? [];
        if (OtherPlayers.Describe(Own, ClientData.instance.AvatarData) is { } me)
            known[Own.UID!] = (me, Own);
        // Also fetches members again whose unit is new.
        string[] unknown = [.. members.Where(player => !known.TryGetValue(player, out (PlayerInfo, UserDataObject Account) one)
            || one.Account.GetUnitObjByID(About.usedUnits.GetValueOrDefault(player, -1)) is null)];
        yield return OtherPlayers.Fetch(unknown, players =>
        {
            foreach (PlayerInfo player in players)
                known[player.UID] = (player, ClientData.Players.GetUserDataWithUID(player.UID)!);
        });
        present = members;
        Changed?.Invoke();
    }

    private RaidMember Describe(string uid)
    {
        (PlayerInfo player, UserDataObject account) = known[uid];
        UnitObject unit = account.GetUnitObjByID(About.usedUnits.GetValueOrDefault(uid, -1)) ?? player.Leader;
        return new RaidMember(player with { Leader = unit }, uid == About.hostID, RaidHelpers.Of(uid));
    }
}
