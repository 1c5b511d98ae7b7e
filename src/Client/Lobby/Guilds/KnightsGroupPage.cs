using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>
/// The guild's members, its message board and the requests to join. The details stay while the lists change.
/// </summary>
public sealed partial class KnightsGroupPage : UIFramePage
{
    /// <summary>The most members, requests and messages that are listed.</summary>
    public const int MostPeople = 100;

    private const int Members = 0, Board = 1, Requests = 2;

    /// <param name="Office">The player's own office.</param>
    private readonly record struct People(string? Guild, string? President, int Number, int Chairs, string? Office)
    {
        public static People Now => OwnGuild.Now is { } guild
            ? new(guild.guildID, guild.leaderID, guild.memberAmount, guild.maxMemberAmount, ClientData.instance.userData?.guildJob)
            : default;
    }

    public override string URL => "/knightsgroup/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_organize";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        views.SetState(Requests, isOpen: true, isShown: Office.Allows(nameof(ReplyRequestJoinGuild)));
        OpenView(Members);
        Reload();
    }

    public override void CatchUp() => Reload(isQuiet: true);

    /// <param name="posts">The messages, the newest first.</param>
    public void Setup(
        KnightsGuildObject guild, IReadOnlyList<PlayerInfo> members, IReadOnlyList<ChatPost> posts, IReadOnlyList<PlayerInfo> requests)
    {
        memberList.Setup(guild, members);
        ShowRequests(guild, requests);
        chatRoom.Posts = posts;
        OpenView(Members);
    }

    /// <summary>Whether the player sees the requests to join.</summary>
    public bool ShowsRequests => this.IsShown() && views.Current == Requests;

    public void OpenView(int view)
    {
        views.Current = view;
        memberList.SetShown(view == Members);
        chatRoom.SetShown(view == Board);
        applyList.SetShown(view == Requests);
        ShowPerson();
        UIFrameManager.GetPage<KnightsTabPage>()?.NoteRead();
    }

    private void ShowPerson() =>
        person.Show(views.Current switch { Members => memberList.Current, Requests => applyList.Current, _ => author });

    private void ShowAuthor(ChatPost? post)
    {
        author = post?.Author;
        ShowPerson();
    }

    private void ShowRequests(KnightsGuildObject guild, IReadOnlyList<PlayerInfo> requests)
    {
        bool mayAnswer = Office.Allows(nameof(ReplyRequestJoinGuild));
        applyList.Setup(guild, requests);
        views.SetState(Requests, isOpen: true, isShown: mayAnswer);
        views.SetNews(Requests, requests.Count);
        UIFrameManager.GetPage<KnightsTabPage>()?.ShowRequests(requests.Count);
        if (!mayAnswer && views.Current == Requests)
            OpenView(Members);
    }

    // ---- What the server knows

    private void FollowGuild()
    {
        if (isOK && OwnGuild.Now is not null && People.Now != shown)
            Reload(isQuiet: true);
    }

    /// <summary>Shows at once what other members have written or changed.</summary>
    private void Hear(string word)
    {
        if (word == Listen.Post)
            StartRoutine("board", LoadBoard(isQuiet: true));
        else
            // Also after a line that was lost, since all of this may have changed meanwhile.
            LookAgain();
    }

    /// <summary>Shows what an order of the player has changed.</summary>
    private void LookAgain() => Reload(isQuiet: true);

    /// <summary>Lists the requests anew if they are others than those on the page.</summary>
    public void FollowRequests(IReadOnlyCollection<ListGuildRequestsResult> all)
    {
        if (isOK && OwnGuild.Now is { } guild && !asking.SetEquals(all.Select(static one => one.UID)))
            StartRoutine("requests", ListRequests(guild, [.. all], isQuiet: true));
    }

    /// <param name="isQuiet">Whether the lists are only updated while the player does something else.</param>
    private void Reload(bool isQuiet = false)
    {
        shown = People.Now;
        if (OwnGuild.Now is not { } guild)
            return;
        // The first list is insisted on.
        StartRoutine("members", LoadMembers(guild, isQuiet && memberList.Current is not null));
        StartRoutine("board", LoadBoard(isQuiet));
        StartRoutine("requests", LoadRequests(guild, isQuiet));
    }

    private IEnumerator LoadMembers(KnightsGuildObject guild, bool isQuiet)
    {
        Reply<List<string>> reply = new();
        yield return Server.Do(new ListGuildMembers { limit = MostPeople }, reply, isQuiet);
        if (reply.Value is { } ids)
            yield return GuildPeople.FetchMembers(ids, isQuiet, members => memberList.Setup(guild, members));
    }

    private IEnumerator LoadRequests(KnightsGuildObject guild, bool isQuiet)
    {
        Reply<List<ListGuildRequestsResult>> reply = new();
        if (Office.Allows(nameof(ReplyRequestJoinGuild)))
        {
            yield return Server.Do(new ListGuildRequests { limit = MostPeople }, reply, isQuiet);
            // The list stays when the answer is lost.
            if (reply.Value is null)
                yield break;
        }
        yield return ListRequests(guild, reply.Value ?? [], isQuiet);
    }

    private IEnumerator ListRequests(KnightsGuildObject guild, List<ListGuildRequestsResult> all, bool isQuiet) =>
        GuildPeople.FetchRequests(all, isQuiet, requests =>
        {
            asking = [.. all.Select(static one => one.UID)];
            ShowRequests(guild, requests);
        });

    private IEnumerator LoadBoard(bool isQuiet = false)
    {
        Reply<List<GuildBoardMessage>> reply = new();
        yield return Server.Do(new ListGuildBoard { limit = MostPeople }, reply, isQuiet);
        if (reply.Value is { } messages)
            chatRoom.Posts = [.. messages.AsEnumerable().Reverse().Select(static message => RoomTalk.Describe(new ChatPostObject
            {
                userID = message.UID, titleID = message.titleID, msg = message.msg, name = message.name, lv = message.lv,
                avatarInfo = message.avatarInfo, createdAt = message.createdAt,
            }))];
    }

    // ---- What the player does

    private void Say()
    {
        ButtonSFX.Click();
        if (RoomTalk.WhyNot(chatRoom.Words, onBoard: true) is { } complaint)
            Message.Tell(Caption.Get("SnsErr_Title"), complaint);
        else
            StartOnce("say", Post());
    }

    /// <summary>Writes on the board.</summary>
    private IEnumerator Post()
    {
        Reply<string> reply = new();
        yield return RoomTalk.Send(new PostGuildBoard { msg = chatRoom.Take() }, reply, chatRoom.GiveBack, onBoard: true);
        if (!reply.IsGood)
        {
            // The player may not be a member any more.
            yield return OwnGuild.Refresh();
            yield break;
        }
        yield return LoadBoard();
    }
}
