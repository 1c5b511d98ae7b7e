namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsSetting
{
    private const float Wide = 600, Inside = 540, PanelX = 308;

    private OptionRow hiring = null!;
    private DropDown directions = null!, doors = null!;
    private Label fixedDirection = null!, fixedDoor = null!;
    private InputField hiringInput = null!, inviteInput = null!;
    private GuildBanner banner = null!;
    private EnamelButton changeIconButton = null!, inviteButton = null!, inviteFriend = null!;
    private EnamelButton leaveButton = null!, destroyButton = null!, saveButton = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Guild_settings";
        Parts.Add(new Follows(Topic.Guild | Topic.Account, FollowGuild));
        Children.Add(new LacquerPanel
        {
            Name = "life", Width = Wide, Position = new Vector2(-PanelX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    100, new Label
                    {
                        Caption = "Setting_title", Style = Lettering.Heading.In(Palette.Gleam), Pivot = Pivot.Left,
                        Position = new Vector2(-Inside / 2, 242),
                    },
                    hiring = new OptionRow
                    {
                        Name = "looks for people", Caption = "Setting_hiring", Note = Label.TextOf("Setting_hiringNote") ?? "",
                        Width = Inside,
                        Position = new Vector2(0, 186),
                    },
                    Choice(
                        "Setting_policy", 104, directions = new DropDown { Name = "way of life", Width = Inside, Height = Measures.Touch },
                        fixedDirection = Fixed("fixed way of life")),
                    Choice(
                        "Setting_door", 16, doors = new DropDown { Name = "door", Width = Inside, Height = Measures.Touch },
                        fixedDoor = Fixed("fixed door")),
                    Choice(
                        "Setting_words", -86, hiringInput = new InputField
                        {
                            Name = "words", Width = Inside, Height = 76, HasLines = true,
                        },
                        new InputTextNum
                        {
                            Name = "count", Input = hiringInput, Pivot = Pivot.Right, Position = new Vector2(Inside / 2 - 14, -20),
                        })),
                Frame.AtFoot(saveButton = new GoldButton
                {
                    Name = "save", Caption = "Setting_save", Width = Inside, Position = new Vector2(0, Frame.FootLine),
                    Clicked = ClickSaveSetting,
                }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "people", Width = Wide, Position = new Vector2(PanelX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    100, banner = new GuildBanner { Name = "banner", Width = 150, Height = 214, Position = new Vector2(-180, 250) },
                    changeIconButton = new TealButton
                    {
                        Name = "new sign", Caption = "Setting_sign", Icon = "FlagVariant", Width = 340, Height = 56,
                        Position = new Vector2(100, 150), Clicked = ChangeSign,
                    },
                    new Rule { Width = Inside, Position = new Vector2(0, 8) },
                    new Label
                    {
                        Caption = "Setting_invite", Style = Lettering.Subheading, Pivot = Pivot.Left,
                        Position = new Vector2(-Inside / 2, -20),
                    },
                    new Widget
                    {
                        Name = "invitation", Width = Inside, Height = Measures.Touch, Position = new Vector2(0, -62),
                        Children =
                        {
                            (inviteInput = new InputField
                            {
                                Name = "whom", Width = 372, Height = Measures.Touch, Hint = Label.TextOf("Setting_inviteHint") ?? "",
                                Position = new Vector2(186 - Inside / 2, 0), Submitted = _ => ClickInvite(),
                            }),
                            (inviteButton = new TealButton
                            {
                                Name = "invite", Caption = "Team_invite", Width = 160, Height = Measures.Touch,
                                Position = new Vector2(Inside / 2 - 80, -1), Clicked = ClickInvite,
                            }),
                        },
                    },
                    inviteFriend = new TealButton
                    {
                        Name = "invite a friend", Caption = "Setting_friends", Icon = "AccountHeart", Width = Inside, Height = 50,
                        Position = new Vector2(0, -122), Clicked = AskFriend,
                    }),
                Frame.AtFoot(
                    leaveButton = new PaperButton
                    {
                        Name = "leave", Caption = "Setting_leave", Width = Inside, Height = 54, Position = new Vector2(0, Frame.FootLine),
                        Clicked = ClickLeaveGuild,
                    },
                    destroyButton = new CoralButton
                    {
                        Name = "close for good", Caption = "Setting_destroy", Width = Inside, Height = 54,
                        Position = new Vector2(0, Frame.FootLine), Clicked = ClickDestroyGuild,
                    }),
            },
        });
    }

    /// <summary>Makes a choice with its name above it.</summary>
    private static Widget Choice(string caption, float y, params ReadOnlySpan<Widget> ways)
    {
        Widget choice = new()
        {
            Name = caption, Width = Inside, Height = Measures.Touch, Position = new Vector2(0, y),
            Children =
            {
                new Label
                {
                    Caption = caption, Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Left,
                    Position = new Vector2(-Inside / 2, ways[0].Height / 2 + 13),
                },
            },
        };
        foreach (Widget way in ways)
            choice.Children.Add(way);
        return choice;
    }

    /// <summary>Shows a setting that the player's rank does not allow to change.</summary>
    private static IconLabel Fixed(string name) => new()
    {
        Name = name, Icon = "Lock", Style = Lettering.Strong.In(Palette.Paper), IconColor = Palette.Brass, Pivot = Pivot.Left,
        Position = new Vector2(-Inside / 2, 0),
    };
}
