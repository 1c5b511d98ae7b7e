using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.People;

/// <summary>Sends a request for friendship, with a message, to a player who has helped in a battle. It works without the lobby.</summary>
public sealed class AddFriendPanel : Panel
{
    private const float Left = -128, TextWidth = 400;

    private readonly PlayerInfo player;
    private readonly Action? doneCallback;
    private readonly PaperPanel window;
    private readonly InputField InputBox;

    private AddFriendPanel(PlayerInfo player, Action? done)
    {
        (Name, OnTop, Depth, Width, Height) = ("new friend", true, 60, Screen.LayoutWidth, Screen.LayoutHeight);
        (this.player, doneCallback) = (player, done);
        PortraitCard face = new() { Name = "face", Width = 130, Height = 170, Touchable = false, Position = new Vector2(-218, 18) };
        face.ShowLeader(player);
        Children.Add(new Shade { Darkness = 0.55f });
        Children.Add(window = new PaperPanel
        {
            Name = "window", Width = 640, Height = 316,
            Children =
            {
                face,
                new Label
                {
                    Name = "question", Text = Caption.Get("AddFriendTip", player.Name, $"{player.Level}"),
                    Style = Lettering.Heading, ReadsMarks = false, Width = TextWidth, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(Left, 92),
                },
                new Label
                {
                    Name = "why", Caption = "AddFriendTitle", Style = Lettering.Body, Width = TextWidth, Pivot = Pivot.Left,
                    Align = new Vector2(0, 0.5f), Position = new Vector2(Left, 54),
                },
                (InputBox = new InputField
                {
                    Name = "wish", Value = Caption.Get("AddFriendPosting"), CharacterLimit = SocialLimits.FriendRequest, Width = TextWidth,
                    Position = new Vector2(Left + TextWidth / 2, 4), Submitted = _ => Send(), Left = Cancel,
                }),
                new InputTextNum { Name = "count", Input = InputBox, Pivot = Pivot.Right, Position = new Vector2(Left + TextWidth, -30) },
                new PaperButton
                {
                    Name = "not now", Caption = "Cancel", LeadsBack = true, Width = 176, Position = new Vector2(Left + 88, -100),
                    Clicked = Cancel,
                },
                new GoldButton
                {
                    Name = "be friends", Caption = "Social_ask", Icon = "AccountPlus", Width = 212,
                    Position = new Vector2(Left + TextWidth - 106, -100), Clicked = Send,
                },
            },
        });
    }

    /// <param name="done">Called when the request was sent and the player has read its outcome.</param>
    public static void Open(PlayerInfo player, Action? done) => Scenes.Active.Add(new AddFriendPanel(player, done));

    protected override void OnStarted()
    {
        base.OnStarted();
        ButtonSFX.Tip();
        window.PopIn();
        InputBox.HasFocus = true;
        InputBox.Select(0, InputBox.Value.Length);
    }

    /// <summary>Sends the request. After a failure the panel and its text stay.</summary>
    private void Send() => Friendships.Invite(player.UID, InputBox.Value, (title, outcome) =>
    {
        Destroy();
        if (MessageBox.instance is { } box && box)
            box.Show(title, outcome, doneCallback, isCancel: false);
        else
            doneCallback?.Invoke();
    });

    private void Cancel() => Destroy();
}
