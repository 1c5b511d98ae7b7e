using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.People;

/// <summary>Who another player is, and what can be done with them. Stands at the right of every list of players.</summary>
public sealed class PlayerSheet : PaperPanel
{
    private const float Inside = ListAndSheet.TextWidth, Left = -Inside / 2, BannerFoot = 318, HeadLeft = Left + 152;

    private readonly Picture banner;
    private readonly PortraitCard leader;
    private readonly Label name, level, lends, guild;
    private readonly Ribbon title;
    private readonly IconLabel seen;
    private readonly GoodsFrame lent;
    private readonly SpeechBubble message;

    public PlayerSheet(SheetFrame frame)
    {
        (Name, Width, Position) = ("player", ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        Parts.Add(frame.Fill());
        // In higher windows there is more to see of the place.
        Children.Add(banner = new Picture { Name = "place", Fit = PictureFit.Cover, Width = Inside + 24, Parts = { frame.Fill(14, BannerFoot) } });
        Children.Add(frame.AtFoot(
            leader = new PortraitCard { Name = "leader", Width = 136, Height = 180, Touchable = false, Position = new Vector2(Left + 68, 108) },
            title = new Ribbon { Name = "title", IsGold = true, Height = 30, Pivot = Pivot.Left, Position = new Vector2(HeadLeft - 6, 112) },
            name = Line("name", Lettering.Heading, 74),
            guild = Line("guild", Lettering.Strong.In(Palette.Umber), 48),
            seen = new IconLabel { Name = "seen", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(HeadLeft, 24) },
            level = new Label { Name = "level", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(-Left, 24) },
            new Rule { Width = Inside, Position = new Vector2(0, -2) },
            lent = new GoodsFrame { Name = "lends", Width = 60, Height = 60, Position = new Vector2(Left + 30, -44) },
            lends = new Label
            {
                Name = "lends whom", Style = Lettering.Strong, Width = 330, Height = 50, Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(Left + 74, -44),
            },
            message = new SpeechBubble { Name = "message", Width = Inside - 20, ReadsMarks = false, Pivot = Pivot.Top },
            Away = new CoralButton { Name = "away", Width = 60, Height = 56, Position = new Vector2(Left + 30, frame.FootLine) },
            Profile = new TealButton
            {
                Name = "profile", Caption = "Social_profile", Icon = "CardAccountDetails", Width = 152, Height = 56,
                Position = new Vector2(Left + 144, frame.FootLine),
            },
            Main = new GoldButton { Name = "main", Width = 188, Height = 56, Position = new Vector2(-Left - 94, frame.FootLine) }));
    }

    /// <summary>Talks with a friend, accepts who asks, asks a stranger.</summary>
    public EnamelButton Main { get; }

    public EnamelButton Profile { get; }

    /// <summary>Ends a friendship, or declines it.</summary>
    public EnamelButton Away { get; }

    /// <summary>Without anybody there is no sheet.</summary>
    public void Show(PlayerInfo? player)
    {
        this.SetShown(player is not null);
        if (player is null)
            return;
        AvatarObject profile = player.Profile;
        banner.ShowBackground(profile.profileBackground);
        leader.ShowLeader(player);
        (name.Text, title.Text, guild.Text) = (player.Name, player.Title, player.Guild);
        title.SetShown(player.Title != "");
        level.Text = Caption.Get("Social_level", $"{player.Leader.GetLv()}");
        (seen.Text, seen.Icon) = player.Seen == "" ? (Caption.Get("Social_here"), "CoachLamp") : (player.Seen, "");
        seen.IconColor = Palette.Marigold.Darker(0.1f);
        bool asks = player.Relation == Relation.Asks;
        lent.ShowGoods("unit", profile.supportFriendUnit);
        lends.Text = Caption.Get("Social_lends", Caption.GetUnitName(profile.supportFriendUnit));
        lent.SetShown(!asks);
        lends.SetShown(!asks);
        message.Text = asks ? player.Message : profile.profileIntro ?? "";
        message.SetShown(message.Text != "");
        message.Position = new Vector2(10, asks ? -16 : -86);
        (Main.Caption, Main.Icon) = player.Relation switch
        {
            Relation.Friend => ("Social_talk", "Forum"),
            Relation.Asks => ("Social_accept", "HandHeart"),
            _ => ("Social_ask", "AccountPlus"),
        };
        Main.SetShown(player.Relation != Relation.Self);
        Away.Icon = asks ? "CloseThick" : "AccountRemove";
        Away.SetShown(player.Relation is Relation.Friend or Relation.Asks);
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = Inside - 152, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(HeadLeft, y),
    };
}
