using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The page of the older lobby's company icon: a unit of the team greets the player, beside the keys to the other pages.</summary>
public sealed class TeamMode : OlderPanel
{
    private const float Right = 130;

    private ModelFrame figure = null!;
    private Label popup_Name = null!, popup_Msg = null!;
    private int speaker = TeamArrangement.Nobody;

    public override string URL => "/teammode/";

    public static void Open() => Open<TeamMode>();

    public override void OnOpen(string[] param)
    {
        IReadOnlyList<int> team = TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected].Front;
        if (team.Count > 0)
            ShowStatusBase(team[Random.Shared.Next(team.Count)]);
        base.OnOpen(param);
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "company", Width = 760, Height = 420,
        Children =
        {
            (figure = new ModelFrame { Name = "figure", Width = 260, Height = 340, Position = new Vector2(-222, 0) }),
            new RoundButton
            {
                Name = "voice", Icon = "VolumeHigh", Position = new Vector2(-330, -150),
                Clicked = () => CVManager.PlayVoiceOvershadow(speaker, SpeakEvent.stage, 0),
            },
            (popup_Name = new Label { Name = "name", Style = Lettering.Heading, Width = 360, Position = new Vector2(Right, 152) }),
            (popup_Msg = new Label
            {
                Name = "greeting", Style = Lettering.Body, Width = 360, Height = 90, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(Right, 84),
            }),
            Way<GoldButton>("units", "Place_units", "AccountMultiple", 0, UISelectorChar.Open),
            Way<TealButton>("teams", "Teams", "AccountGroup", -68, UISelectTeam.Open),
            Way<TealButton>("library", "Library", "BookOpenVariant", -136, static () => UIFrameManager.GoURL("/unitlibrarylistpage/")),
            CloseKey(342, 172),
        },
    };

    private void ShowStatusBase(int id)
    {
        if (ShownUnit.Own(id) is not { Unit: { } unit } who)
            return;
        speaker = id;
        figure.ShowUnit(unit);
        (popup_Name.Text, popup_Msg.Text) = (who.Name, Greetings.Of(id));
    }

    private static T Way<T>(string name, string caption, string icon, float y, Action open) where T : EnamelButton, new() => new()
    {
        Name = name, Caption = caption, Icon = icon, Width = 280, Height = 56, Position = new Vector2(Right, y),
        Clicked = () =>
        {
            ButtonSFX.Open();
            open();
        },
    };
}
