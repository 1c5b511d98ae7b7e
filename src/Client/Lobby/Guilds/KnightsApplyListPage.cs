using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The requests to join the guild. Several can be accepted or refused at once, as long as there are places.</summary>
public sealed class KnightsApplyListPage : Widget
{
    private const float FootHeight = 76, KeyHeight = 50, End = 344;

    private readonly Chooser<PlayerInfo, KnightsApplyCard> requests;
    /// <summary>The ids of the ticked players.</summary>
    private readonly HashSet<string> ticked = [];

    private readonly EnamelButton refuse, accept;
    private readonly IconLabel room;
    private int freeChairs;

    /// <param name="chosen">Called when another player was chosen.</param>
    public KnightsApplyListPage(SheetFrame frame, Action chosen)
    {
        (Name, Size) = ("request list", Vector2.Zero);
        Children.Add(requests = new(
            frame, new(KnightsApplyCard.CardWidth, KnightsApplyCard.CardHeight + 8),
            static press => new KnightsApplyCard { Clicked = press }, Fill)
        {
            Position = new Vector2(ListAndSheet.ListX, 0), Changed = chosen, IsSame = static (one, other) => one.UID == other.UID,
            List = { Empty = { Caption = "Group_noRequests" } },
        });
        requests.Head.Offer(order: false, filter: false);
        requests.AddFoot(
            FootHeight,
            new TealButton
            {
                Name = "tick all", Caption = "Group_all", Icon = "CheckAll", Width = 120, Height = KeyHeight,
                Position = new Vector2(60 - End, 0),
                Clicked = TickAll,
            },
            room = new IconLabel
            {
                Name = "free chairs", Icon = "TableChair", Style = Lettering.Strong.At(16).In(Palette.Paper), IconColor = Palette.Brass,
                Pivot = Pivot.Left,
                Position = new Vector2(134 - End, 0),
            },
            refuse = new CoralButton
            {
                Name = "refuse", Caption = "Group_refuse", Width = 150, Height = KeyHeight, Position = new Vector2(End - 277, 0),
                Clicked = () => StartOnce("answer", Answer(accepts: false)),
            },
            accept = new GoldButton
            {
                Name = "accept", Icon = "DoorOpen", Width = 194, Height = KeyHeight, Position = new Vector2(End - 97, 0),
                Clicked = () => StartOnce("answer", Answer(accepts: true)),
            });
    }

    /// <summary>Called after the player has answered requests.</summary>
    public required Action Ordered { get; init; }

    public PlayerInfo? Current => requests.Current;

    public void Setup(KnightsGuildObject guild, IReadOnlyList<PlayerInfo> all)
    {
        freeChairs = guild.maxMemberAmount - guild.memberAmount;
        ticked.IntersectWith(all.Select(static one => one.UID));
        // Not one that is left after an answer: a double click would answer it, too.
        if (requests.Records.Count == 0 && all is [var only])
            ticked.Add(only.UID);
        requests.Renew(all);
        ShowAnswers();
    }

    private void Tick(PlayerInfo who, bool isOn)
    {
        if (isOn)
            ticked.Add(who.UID);
        else
            ticked.Remove(who.UID);
        requests.List.Refresh();
        ShowAnswers();
    }

    private void TickAll()
    {
        ticked.UnionWith(requests.Records.Select(static one => one.UID));
        requests.List.Refresh();
        ShowAnswers();
    }

    private IEnumerator Answer(bool accepts)
    {
        Reply<ReplyRequestJoinGuildResult> reply = new();
        yield return OwnGuild.Do(new ReplyRequestJoinGuild { targetUIDArr = [.. ticked], reply = accepts }, reply);
        if (reply.IsGood)
            Notice.Show(Caption.Get(
                !accepts ? "Group_refused" : reply.Value?.members.Count > 1 ? "Group_letInSeveral" : "Group_letIn",
                $"{reply.Value?.members.Count}"));
        Ordered();
    }

    private void ShowAnswers()
    {
        bool isTooMany = ticked.Count > freeChairs;
        room.Text = Caption.Get(isTooMany ? "Group_tooMany" : "Group_free", $"{freeChairs}");
        room.Icon = isTooMany ? "AlertCircle" : "TableChair";
        accept.Text = Caption.Get("Group_accept", $"{ticked.Count}");
        (accept.Enabled, refuse.Enabled) = (ticked.Count > 0 && !isTooMany, ticked.Count > 0);
    }

    private void Fill(KnightsApplyCard card, PlayerInfo player, bool isChosen)
    {
        card.Setup(player, isChosen, ticked.Contains(player.UID));
        card.checkBox.Changed = isOn => Tick(player, isOn);
    }
}

/// <summary>A player who asks to join, with a message and a box to answer several requests at once.</summary>
public sealed class KnightsApplyCard : Slip
{
    public const float CardWidth = 684, CardHeight = PlayerCard.CardHeight;

    private readonly PlayerCard who;
    private readonly Label msgLabel;

    public KnightsApplyCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(who = new PlayerCard
        {
            Touchable = false, SpriteName = "", Position = new Vector2((PlayerCard.CardWidth - CardWidth) / 2, 0),
        });
        Children.Add(msgLabel = new Label
        {
            Name = "message", Style = Lettering.Body.At(16), ReadsMarks = false, Width = 280, Height = 72, Wraps = true, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(PlayerCard.CardWidth - CardWidth / 2, 0),
        });
        Children.Add(checkBox = new CheckBox { Name = "tick", Width = 34, Height = 34, Position = new Vector2(CardWidth / 2 - 34, 0) });
    }

    public CheckBox checkBox { get; }

    public void Setup(PlayerInfo player, bool isChosen, bool isTicked)
    {
        who.Show(player, player.Title, isChosen: false);
        checkBox.Changed = null;
        (Name, IsChosen, checkBox.IsOn) = ("request of " + player.Name, isChosen, isTicked);
        msgLabel.Text = player.Member?.Words ?? "";
    }
}
