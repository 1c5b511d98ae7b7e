using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A guild in a list: its banner, its description, its play style, and its number of members.</summary>
public sealed class KnightsInfoCard : Slip
{
    public const float CardWidth = 684, CardHeight = 98;
    private const float Left = 84 - CardWidth / 2, End = CardWidth / 2 - 18;

    private readonly GuildBanner banner;
    private readonly Label nameLabel, commentLabel;
    private readonly IconLabel members, policy, door;

    public KnightsInfoCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(banner = new GuildBanner { Name = "banner", Width = 58, Height = 82, Position = new Vector2(44 - CardWidth / 2, 43) });
        Children.Add(nameLabel = Line("name", Lettering.Subheading.At(21).In(Palette.Ink), 440, 26));
        Children.Add(commentLabel = Line("says", Lettering.Body.At(16), 560, 0));
        Children.Add(policy = Fact("way of life", "Heart", Left));
        Children.Add(door = Fact("door", "DoorClosed", 40));
        Children.Add(members = new IconLabel
        {
            Name = "chairs", Icon = "TableChair", Style = Lettering.Number.At(18), IconColor = Palette.Bronze, Pivot = Pivot.Right,
            Position = new Vector2(End, 26),
        });
    }

    public void SetKnightsInfo(KnightsGuildObject guild, bool isChosen)
    {
        (Name, IsChosen) = ("guild " + guild.name, isChosen);
        banner.Show(guild.iconID);
        (nameLabel.Text, commentLabel.Text) = (guild.name ?? "", (guild.hireBoard ?? "").ReplaceLineEndings(" "));
        members.Text = $"{guild.memberAmount} / {guild.maxMemberAmount}";
        policy.Text = Caption.Get("Directions" + guild.direction);
        (door.Text, door.Icon) = DoorOf(guild);
    }

    /// <summary>How somebody can join a guild, in words, with the icon for it. Its door counts only while it looks for people.</summary>
    public static (string Words, string Icon) DoorOf(KnightsGuildObject guild) => !guild.isHiring
        ? (Caption.Get("knightStopEnlist"), "DoorClosedLock")
        : (Caption.Get("JoinMethods" + guild.joinMethod), guild.joinMethod == GuildDoor.Open ? "DoorOpen" : "DoorClosed");

    private static Label Line(string name, TextStyle style, float width, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = width, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(Left, y),
    };

    private static IconLabel Fact(string name, string icon, float x) => new()
    {
        Name = name, Icon = icon, Style = Lettering.Label, IconColor = Palette.Bronze, Pivot = Pivot.Left, Position = new Vector2(x, -27),
    };
}
