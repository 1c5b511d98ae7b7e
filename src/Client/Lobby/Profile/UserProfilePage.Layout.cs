using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Profile;

public sealed partial class UserProfilePage
{
    /// <summary>The sheet with the player's data. The pages that change the scene put their lists in the same place.</summary>
    internal const float SheetWidth = 568, SheetX = -340;

    private const float Inside = 506, Left = -Inside / 2, HeadLeft = Left + 142, FootHeight = 84;

    /// <summary>The place of the friends among the counts.</summary>
    private const int Friends = 2;

    private readonly Label[] counts = new Label[4];
    private readonly List<Widget> editModeObjectList = [];
    private ProfileScene scene = null!;
    private Widget profileBase = null!, numberRow = null!, inviteRow = null!;
    private PortraitCard userIcon = null!;
    private UnitsCard supportUnit = null!;
    private Label userNameLabel = null!, userIDLabel = null!, inviteLabel = null!, supportName = null!;
    private IconLabel knightsNameLabel = null!;
    private Ribbon userTitleLabel = null!;
    private InputField introLabelInput = null!;
    private RoundButton introEditButton = null!, introSubmitButton = null!;
    private EnamelButton addFriendButton = null!, talk = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Profile_title";
        // Changes made on a page above this one are shown as soon as that page closes.
        Parts.Add(new Follows(Topic.Figure | Topic.Account, ShowNews));
        Children.Add(profileBase = new Widget
        {
            Name = "profile", Parts = { Anchor.Fill() },
            Children =
            {
                new PaperPanel
                {
                    Name = "about", Width = SheetWidth, Position = new Vector2(SheetX, 0), Parts = { Frame.Fill() },
                    Children =
                    {
                        Frame.Spread(FootHeight, MakeFigure(), MakeIntroduction(), MakeCounts(), new Rule
                        {
                            Width = Inside, Position = new Vector2(0, -104),
                        }, MakeLent()),
                        Frame.AtFoot(
                            Key("look", "Profile_look", "TshirtCrew", -172, ChangeAvatarSkin), MakeTitlesKey(), MakeFriendsKey(),
                            addFriendButton = new GoldButton
                            {
                                Name = "add friend", Caption = "Social_ask", Icon = "AccountPlus", Width = Inside, Height = 56,
                                Position = new Vector2(0, Frame.FootLine), Clicked = MakeFriend,
                            },
                            talk = new GoldButton
                            {
                                Name = "talk", Caption = "Social_talk", Icon = "Forum", Width = Inside, Height = 56,
                                Position = new Vector2(0, Frame.FootLine), Clicked = Talk,
                            }),
                    },
                },
                new Widget
                {
                    Name = "scene keys", Size = Vector2.Zero,
                    Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -64), Bottom = new Edge(0, 76) } },
                    Children =
                    {
                        SceneKey(
                            "companion", "AccountStar", "Profile_companion", -136,
                            static () => SelectListPage.Open(ProfilePurposes.Showcase)),
                        SceneKey("other place", "ImageFilterHdr", "Profile_place", 0, ChangePlace),
                    },
                },
            },
        });
    }

    protected override Widget MakeGround() => scene = new ProfileScene();

    private Widget MakeFigure() => new()
    {
        Name = "who", Size = Vector2.Zero, Position = new Vector2(0, 180),
        Children =
        {
            (userIcon = new PortraitCard
            {
                Name = "figure", Width = 122, Height = 158, Touchable = false, Position = new Vector2(Left + 61, 0),
            }),
            (userTitleLabel = new Ribbon
            {
                Name = "title", IsGold = true, Height = 32, Pivot = Pivot.Left, Position = new Vector2(HeadLeft - 6, 62),
            }),
            (userNameLabel = new Label
            {
                Name = "name", Style = Lettering.Heading.At(30), ReadsMarks = false, Width = 360, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(HeadLeft, 26),
            }),
            (knightsNameLabel = new IconLabel
            {
                Name = "guild", Icon = "ShieldCrown", Style = Lettering.Strong.In(Palette.Umber), ReadsMarks = false, Pivot = Pivot.Left,
                Position = new Vector2(HeadLeft, -5),
            }),
            (numberRow = MakeCode("number", "Profile_number", -35, CopyUserID, out userIDLabel)),
            (inviteRow = MakeCode("invite code", "Profile_invite", -67, CopyInviteCode, out inviteLabel)),
        },
    };

    /// <summary>A code that the player can copy for others.</summary>
    private static Widget MakeCode(string name, string caption, float y, Action copy, out Label code) => new()
    {
        Name = name, Size = Vector2.Zero, Position = new Vector2(HeadLeft, y),
        Children =
        {
            new Label { Caption = caption, Style = Lettering.Label, Width = 140, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f) },
            (code = new Label { Name = "code", Style = Lettering.Number, Pivot = Pivot.Left, Position = new Vector2(148, 0) }),
            new RoundButton
            {
                Name = "copy", Icon = "ContentCopy", Enamel = Enamel.Paper, Diameter = 30, Position = new Vector2(-Left - HeadLeft - 15, 0),
                Clicked = copy,
            },
        },
    };

    private Widget MakeIntroduction() => new()
    {
        Name = "introduction", Size = Vector2.Zero, Position = new Vector2(0, 36),
        Children =
        {
            (introLabelInput = new InputField
            {
                Name = "own words", HasLines = true, CharacterLimit = ChangeUserProfile.LongestIntro,
                Hint = Label.TextOf("SnsUserProfile_Intro_Default") ?? "", Width = Inside, Height = 96,
                Left = DropIntroduction,
            }),
            // Each of them takes the other's place when it is pressed.
            (introEditButton = Edits("write", "Pencil", new Vector2(-Left - 26, -22), () => introLabelInput.HasFocus = true)),
            (introSubmitButton = new RoundButton
            {
                Name = "keep words", Icon = "CheckBold", Enamel = Enamel.Gold, Diameter = 44, Position = new Vector2(-Left - 26, -22),
                TakesBack = true, Clicked = IsSubmitIntro,
            }),
        },
    };

    private Widget MakeCounts()
    {
        (string Icon, string Caption)[] kinds =
        [
            ("AccountGroup", "Profile_units"), ("Medal", "Profile_titleCount"), ("HandHeart", "Profile_friendCount"),
            ("SwordCross", "Profile_weapons"),
        ];
        Widget row = new() { Name = "counts", Size = Vector2.Zero, Position = new Vector2(0, -58) };
        for (int i = 0; i < kinds.Length; i++)
        {
            float x = (i - 1.5f) * 127;
            row.Children.Add(new Well { Width = 120, Height = 66, Position = new Vector2(x, 0) });
            row.Children.Add(new Sprite
            {
                SpriteName = "icon." + kinds[i].Icon, Color = Palette.Bronze, Width = 24, Height = 24, Position = new Vector2(x - 38, 12),
            });
            row.Children.Add(counts[i] = new Label
            {
                Name = kinds[i].Caption, Style = Lettering.Number.At(22), Pivot = Pivot.Left, Position = new Vector2(x - 18, 12),
            });
            row.Children.Add(new Label
            {
                Caption = kinds[i].Caption, Style = Lettering.Small, Width = 110, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(x, -16),
            });
        }
        return row;
    }

    private Widget MakeLent() => new()
    {
        Name = "lent", Size = Vector2.Zero, Position = new Vector2(0, -158),
        Children =
        {
            (supportUnit = new UnitsCard { Width = 72, Height = 76, Position = new Vector2(Left + 36, 0) }),
            new Label { Caption = "Profile_lends", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Left + 88, 16) },
            (supportName = new Label
            {
                Name = "lends whom", Style = Lettering.Heading.At(23), Pivot = Pivot.Left, Position = new Vector2(Left + 88, -14),
            }),
            Edits("lend another", "SwapHorizontalBold", new Vector2(-Left - 26, 0), static () => SelectListPage.Open(ProfilePurposes.Lent)),
        },
    };

    private TealButton MakeTitlesKey()
    {
        TealButton key = Key("titles", "Profile_titles", "Medal", 0, OpenTitles);
        key.Children.Add(new TitleMark { Position = new Vector2(72, 24) });
        return key;
    }

    private TealButton MakeFriendsKey()
    {
        TealButton key = Key("friends", "Profile_friends", "AccountGroup", 172, null);
        key.Parts.Add(new ButtonController { goURL = SnsPage.Address + "friends", comesBack = true });
        return key;
    }

    /// <summary>A small key to change the part beside it; only the player's own profile has them.</summary>
    private RoundButton Edits(string name, string icon, Vector2 place, Action pressed) =>
        Own(new RoundButton { Name = name, Icon = icon, Diameter = 44, Position = place, TakesBack = true, Clicked = pressed });

    private RoundButton SceneKey(string name, string icon, string caption, float x, Action pressed) => Own(new RoundButton
    {
        Name = name, Icon = icon, Enamel = Enamel.Gold, Diameter = 72, Caption = caption, Position = new Vector2(x, 0), Clicked = pressed,
    });

    private TealButton Key(string name, string caption, string icon, float x, Action? pressed) => Own(new TealButton
    {
        Name = name, Caption = caption, Icon = icon, Width = 162, Height = 56, Position = new Vector2(x, Frame.FootLine), Clicked = pressed,
    });

    private TKey Own<TKey>(TKey key) where TKey : Widget
    {
        editModeObjectList.Add(key);
        return key;
    }
}
