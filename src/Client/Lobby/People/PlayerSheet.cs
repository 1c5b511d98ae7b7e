using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.People;

/// <summary>
/// Shows another player, with keys to ask for friendship, to answer a request, to end a friendship, to chat, and to open the profile.
/// Stands at the right of every list of players.
/// </summary>
public sealed class PlayerSheet : PaperPanel
{
    private const float Inside = ListAndSheet.TextWidth, Left = -Inside / 2, BannerFoot = 93, HeadLeft = Left + 152;

    /// <summary>The letters that fit into a line of the bubble. Small windows show larger letters.</summary>
    private const int LettersOfALine = 36;

    private readonly Picture banner;
    private readonly PortraitCard leader;
    private readonly Label name, level, lends, guild;
    private readonly Ribbon title;
    private readonly IconLabel seen;
    private readonly PortraitCard lent;
    private readonly ValueRow days, points;
    private readonly SpeechBubble message;
    private readonly EnamelButton main, away, visit;
    private readonly Widget who;
    private readonly Label nobody;
    private PlayerInfo? player;

    /// <summary>The players whom a letter has reached while the page is open. A second one would be refused until they answer.</summary>
    private readonly HashSet<string> asked = [];

    public PlayerSheet(SheetFrame frame)
    {
        (Name, Width, Position) = ("player", ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        Parts.Add(frame.Fill());
        // The background grows with the height of the window.
        Children.Add(banner = new Picture
        {
            Name = "place", Fit = PictureFit.Cover, Width = Inside + 24,
            Parts = { frame.Fill(14, frame.Height / 2 + BannerFoot) },
        });
        Children.Add(nobody = new Label
        {
            Name = "nobody", Caption = "Social_nobody", Style = Lettering.Body.In(Palette.Umber), Width = 300, Height = 120, Wraps = true,
            Align = new Vector2(0.5f, 0.5f),
            Children =
            {
                new Sprite
                {
                    SpriteName = "icon.AccountGroup", Color = Palette.Wheat, Width = 96, Height = 96, Position = new Vector2(0, 84),
                },
            },
        });
        Children.Add(who = frame.AtFoot(
            leader = new PortraitCard
            {
                Name = "leader", Width = 136, Height = 180, Touchable = false, Position = new Vector2(Left + 68, 108),
            },
            title = new Ribbon
            {
                Name = "title", IsGold = true, Height = 30, Pivot = Pivot.Left, Position = new Vector2(HeadLeft - 6, 112),
            },
            name = Line("name", Lettering.Heading, 74),
            guild = Line("guild", Lettering.Strong.In(Palette.Umber), 48),
            seen = new IconLabel { Name = "seen", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(HeadLeft, 24) },
            level = new Label { Name = "level", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(-Left, 24) },
            new Rule { Width = Inside, Position = new Vector2(0, 2) },
            lent = new PortraitCard { Name = "lends", Width = 52, Height = 54, Touchable = false, Position = new Vector2(Left + 28, -32) },
            lends = new Label
            {
                Name = "lends whom", Style = Lettering.Strong, Width = 330, Height = 50, Wraps = true, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(Left + 70, -32),
            },
            days = new ValueRow
            {
                Name = "days", Icon = "CalendarHeart", Caption = "Member_days", Width = Inside, Height = 28, IsStriped = true,
                Position = new Vector2(0, -17),
            },
            points = new ValueRow
            {
                Name = "points", Icon = "HandHeart", Caption = "Member_points", Width = Inside, Height = 28, Position = new Vector2(0, -45),
            },
            message = new SpeechBubble { Name = "message", Width = Inside - 20, ReadsMarks = false, Pivot = Pivot.Top },
            away = new CoralButton
            {
                Name = "away", Width = 118, Height = 56, Position = new Vector2(Left + 59, frame.FootLine), Clicked = SendAway,
            },
            visit = new TealButton
            {
                Name = "visit", Caption = "Social_profile", Width = 114, Height = 56, Position = new Vector2(Left + 182, frame.FootLine),
                Clicked = Visit,
            },
            main = new GoldButton
            {
                Name = "meet", Width = 168, Height = 56, Position = new Vector2(-Left - 84, frame.FootLine), Clicked = Meet,
            }));
    }

    /// <summary>Called when the friendship with the player shown may have begun or ended.</summary>
    public Action? Changed { get; set; }

    /// <param name="player">The player to show; null for none.</param>
    /// <param name="isTalking">Whether the private chat with them is open already.</param>
    public void Show(PlayerInfo? player, bool isTalking = false)
    {
        this.player = player;
        banner.SetShown(player is not null);
        who.SetShown(player is not null);
        nobody.SetShown(player is null);
        if (player is null)
            return;
        ShowWho(player);
        ShowFacts(player);
        ShowKeys(player, isTalking);
    }

    protected override void OnDisabled()
    {
        asked.Clear();
        base.OnDisabled();
    }

    private void ShowWho(PlayerInfo player)
    {
        banner.ShowBackground(player.Profile.profileBackground);
        leader.ShowLeader(player);
        (name.Text, title.Text, guild.Text) = (player.Name, player.Title, player.Member?.Office ?? player.Guild);
        title.SetShown(player.Title != "");
        level.Text = Caption.Get("Social_level", $"{player.Level}");
        (seen.Text, seen.Icon) = player.Seen == "" ? (Caption.Get("ui_knight_memList_now"), "CoachLamp") : (player.Seen ?? "", "");
        seen.IconColor = Palette.Marigold.Darker(0.1f);
    }

    /// <summary>Shows what a member has done for the guild, a letter from somebody who asks, or else whom they lend.</summary>
    private void ShowFacts(PlayerInfo player)
    {
        AvatarObject figure = player.Profile;
        bool isMember = player.Member is { IsMember: true },
            hasLetter = player.Relation == Relation.Asks || player.Member is { IsMember: false },
            isLending = !hasLetter && !isMember;
        ShownUnit? companion = ClientData.GetUnitData(figure.supportFriendUnit) is { } kind ? new ShownUnit(kind, null, player.UID, figure)
            : null;
        lent.Fill(companion);
        string lending = player.Relation switch
        {
            Relation.Self => "Social_lendsOwn",
            Relation.Friend => "Social_lends",
            _ => "Social_lendsFriends",
        };
        lends.Text = companion is null ? "" : Caption.Get(lending, companion.Name);
        lent.SetShown(isLending);
        lends.SetShown(isLending);
        days.SetShown(isMember);
        points.SetShown(isMember);
        (days.Value, points.Value) = (Written(player.Member?.Days ?? 0), Written(player.Member?.Points ?? 0));
        message.Text = player.Relation == Relation.Asks ? player.Message : player.Member?.Words ?? figure.profileIntro ?? "";
        message.Style = message.Text.Length > LettersOfALine ? Lettering.Label.In(Palette.Ink) with { LineHeight = 1.2f } : Lettering.Body;
        message.MaxLines = hasLetter ? 3 : 2;
        message.SetShown(message.Text != "");
        message.Position = new Vector2(10, hasLetter ? -12 : isMember ? -66 : -61);
    }

    private void ShowKeys(PlayerInfo player, bool isTalking)
    {
        Relation relation = player.Relation;
        (main.Caption, main.Icon, main.Enabled) = player.CanTalk ? ("Social_talk", "Forum", true)
            : relation == Relation.Asks ? ("Social_accept", "HandHeart", true)
            : asked.Contains(player.UID) ? ("Social_asked", "AccountPlus", false)
            : ("Social_ask", "AccountPlus", true);
        bool canMeet = relation != Relation.Self && !isTalking;
        main.SetShown(canMeet);
        // The key to the profile also takes the room of keys that are not there.
        float start = relation == Relation.Self ? Left : Left + 125, end = canMeet ? Left + 239 : -Left;
        (visit.Width, visit.Position) = (end - start, visit.Position with { X = (start + end) / 2 });
        away.Caption = relation == Relation.Asks ? "Yard_decline" : "Yard_part";
        away.SetShown(relation is Relation.Friend or Relation.Asks);
    }

    private void Meet()
    {
        if (player is { CanTalk: true })
            ChatRoomPage.TalkWith(player);
        else if (player is { Relation: Relation.Asks })
            Friendships.Answer(player, accepts: true, Changed);
        else if (player is { UID: var uid })
            Friendships.Ask(player, () =>
            {
                asked.Add(uid);
                if (player?.UID == uid)
                    ShowKeys(player, isTalking: false);
                Changed?.Invoke();
            });
    }

    private void SendAway()
    {
        if (player is { Relation: Relation.Asks })
            Friendships.Answer(player, accepts: false, Changed);
        else if (player is not null)
            Friendships.End(player, Changed);
    }

    private void Visit()
    {
        if (player is not null)
            OtherPlayers.Visit(player);
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = Inside - 152, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(HeadLeft, y),
    };
}
