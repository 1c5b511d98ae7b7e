using Vellmarch.Client.App.Avatars;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Shared.Rules;
using static Vellmarch.Shared.Account.AvatarObject;

namespace Vellmarch.Client.App.Title;

/// <summary>The screen for making a figure: a yard with one free spot, and a sheet with everything that can be chosen.</summary>
public sealed partial class TitleMode
{
    private const string WorkshopPlace = "Themes/Workshop";
    private const float SheetWidth = 430, RowHeight = 52, BesideEachOther = 0.62f;

    private Widget SelectGender = null!;
    private PaperPanel CharGenUI = null!;
    private PaperButton GenderBtn = null!;
    private StyleRow gender = null!;
    private StyleRow[] styleRows = null!;
    private StyleList styleList = null!;
    private Label nameInputLabel = null!;
    private TextInput nameInput = null!;
    private CodeWindow invitePanel = null!;
    private FigurePortrait MyUnitSprite = null!;
    private SceneObject? unitSpot, pair;

    private void BuildAvatarEditor()
    {
        Children.Add(MyUnitSprite = new FigurePortrait());
        Children.Add(SelectGender = new Widget
        {
            Name = "gender", Parts = { Anchor.Fill() },
            Children =
            {
                new GlassPanel
                {
                    Width = 340, Height = 68, Position = new Vector2(0, 268),
                    Children = { new Label { Caption = "SelectGender", Style = Lettering.PageTitle } },
                },
                FigureKey("female", "Female", -150, CreateFemaleAvatar), FigureKey("male", "Male", 150, CreateMaleAvatar),
            },
        });
        Children.Add(CharGenUI = new PaperPanel
        {
            Name = "workshop", Width = SheetWidth, Height = 590, Position = new Vector2(390, 0),
            Children =
            {
                new Label { Caption = "CreateAvatar", Style = Lettering.Heading, Position = new Vector2(0, 254) },
                new Rule { Width = 300, Position = new Vector2(0, 230) },
                (gender = Row(0, default, "Avatar_Gender", GenderBtn = Arrow("switch gender", ChangeGender), ChangeGender)),
                (styleRows =
                [
                    Row(1, AvatarPart.hair, "Avatar_Hair", Arrow("next hair", ChangeHairStyle)),
                    Row(2, AvatarPart.face, "Avatar_Face", Arrow("next face", ChangeFaceStyle)),
                    Row(3, AvatarPart.hairColor, "Avatar_HairColor", Arrow("next hair colour", ChangeHairColor)),
                    Row(4, AvatarPart.eyesColor, "Avatar_EyesColor", Arrow("next eye colour", ChangeEyesColor)),
                    Row(5, AvatarPart.skinColor, "Avatar_SkinColor", Arrow("next skin colour", ChangeSkinColor)),
                ]),
                new Rule { Width = 300, Position = new Vector2(0, -108) },
                (nameInputLabel = new Label
                {
                    Caption = "AvatarName", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-164, -124),
                }),
                (nameInput = new InputField
                {
                    Name = "name", Width = 216, CharacterLimit = SocialLimits.NameField, Position = new Vector2(-56, -163),
                    Submitted = _ => CreateAvatar(),
                }),
                new InputTextNum
                {
                    Name = "count", Input = nameInput, Most = SocialLimits.Name, Pivot = Pivot.Right, Position = new Vector2(52, -124),
                },
                new PaperButton
                {
                    Name = "random name", Icon = "DiceMultiple", Width = 100, Height = 44, Position = new Vector2(114, -163),
                    Clicked = GenerateAvatarName,
                },
                new Label { Caption = "Avatar_stays", Style = Lettering.Small, Width = 344, Position = new Vector2(0, -200) },
                new PaperButton
                {
                    Name = "back", Caption = "Back", LeadsBack = true, Width = 140, Position = new Vector2(-94, -249),
                    Clicked = BackToSelectGender,
                },
                new GoldButton
                {
                    Name = "create", Caption = "Avatar_Ready", Width = 180, Position = new Vector2(76, -249), Clicked = CreateAvatar,
                },
            },
        });
        Children.Add(styleList = new StyleList { Position = new Vector2(376, 0), Sheet = CharGenUI, TryOn = ShowLook });
        Children.Add(invitePanel = new CodeWindow(
            "InviteCode_title", "InviteCode_msg", limit: 100,
            new PaperButton { Name = "no code", Caption = "InviteCode_none", Clicked = OnClickInviteCodeCancel },
            new GoldButton { Name = "use code", Caption = "Confirm", Clicked = OnClickInviteCodeOK }, back: BackToSheet)
        {
            Name = "invitation",
        });
        SelectGender.Hide();
        CharGenUI.Hide();
    }

    /// <summary>A button below one of the figures in the yard. It also answers to presses on the figure.</summary>
    private static TealButton FigureKey(string name, string caption, float x, Action chosen) => new()
    {
        Name = name, Caption = caption, Icon = "Gender" + caption, Width = 240, Height = 64, Position = new Vector2(x, -250),
        HitArea = new Box(-120, -32, 240, 402), Clicked = chosen,
    };

    /// <summary>Clears the view of the yard.</summary>
    private void OpenWorkshop()
    {
        scenery.Hide();
        LobbySceneRoot? place = Templates.Find(WorkshopPlace)?.Copy<LobbySceneRoot>();
        place?.Object.Spawn();
        unitSpot = place?.unitSpots.FirstOrDefault() ?? SceneObject.Spawn("spot");
        pair = place?.unitSpots.ElementAtOrDefault(1);
        foreach (int gender in pair ? new[] { Female, Male } : [])
        {
            if (MakeModel(gender) is not { } figure)
                continue;
            figure.Parent = pair;
            figure.LocalPosition = new Vector3(gender == Female ? BesideEachOther : -BesideEachOther, 0, 0);
            CharactorGen.MyUnitRefresh(figure, FirstLook(gender));
            MyUnit standing = figure.Add<MyUnit>();
            standing.SetupAnim();
            standing.Stand();
        }
        LetPeoplePass(place?.unitSpots.Skip(2) ?? []);
    }

    /// <summary>Sends passers-by over the meadow behind the yard, far enough away to be seen apart from the two in front.</summary>
    private static void LetPeoplePass(IEnumerable<SceneObject> lanes)
    {
        DemoUnit.isStop = false;
        foreach ((int i, SceneObject lane) in lanes.Index())
        {
            if (MakeModel(i % 2) is not { } figure)
                continue;
            figure.Add<DemoUnit>();
            (figure.Position, figure.EulerAngles) = (lane.Position, lane.EulerAngles);
            figure.Spawn();
        }
    }

    private StyleRow Row(int number, AvatarPart part, string caption, PaperButton next, Action? open = null) =>
        new()
        {
            Part = part, Caption = caption, Width = SheetWidth - 50, Height = RowHeight - 6, Next = next,
            Position = new Vector2(0, 196 - number * RowHeight), Clicked = open ?? (() => OpenStyles(part)),
        };

    private static PaperButton Arrow(string name, Action clicked) =>
        new() { Name = name, Icon = "ChevronRight", Width = 56, Height = 40, Clicked = clicked };
}
