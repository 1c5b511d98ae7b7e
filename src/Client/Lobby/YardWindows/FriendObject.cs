using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of the yard's list of friends: a friend or a request for friendship, with the keys to answer it.</summary>
public sealed class FriendObject : Widget
{
    public const float CardWidth = PostCard.CardWidth, CardHeight = PlayerCard.CardHeight;
    private const float KeyWidth = 162, End = CardWidth / 2;

    private readonly SNSPanel parent;
    private readonly PlayerCard card;
    private readonly EnamelButton ChannelButton, RejectButton, AcceptButton, DeleteButton;
    private PlayerInfo? player;

    public FriendObject(SNSPanel parent)
    {
        (this.parent, Width, Height) = (parent, CardWidth, CardHeight);
        Children.Add(card = new PlayerCard { Touchable = false, Position = new Vector2(PlayerCard.CardWidth / 2 - End, 0) });
        Children.Add(AcceptButton = Key(new GoldButton
        {
            Name = "accept", Caption = "Social_accept", Icon = "HandHeart", Clicked = () => Answer(true),
        }, 1));
        Children.Add(RejectButton = Key(new PaperButton
        {
            Name = "reject", Caption = "Yard_decline", Icon = "CloseThick", Clicked = () => Answer(false),
        }, 0));
        Children.Add(ChannelButton = Key(new GoldButton
        {
            Name = "talk", Caption = "Social_talk", Icon = "Forum", Clicked = OpenChannel,
        }, 1));
        Children.Add(DeleteButton = Key(new PaperButton
        {
            Name = "part", Caption = "Yard_part", Icon = "AccountRemove", Clicked = DeleteFriend,
        }, 0));
    }

    public void Show(PlayerInfo player)
    {
        this.player = player;
        Name = "friend " + player.UID;
        card.Show(player, Caption.Get("Social_level", $"{player.Level}"), isChosen: false);
        bool asks = player.Relation == Relation.Asks;
        AcceptButton.SetShown(asks);
        RejectButton.SetShown(asks);
        ChannelButton.SetShown(!asks);
        DeleteButton.SetShown(player.Relation == Relation.Friend);
    }

    /// <param name="place">The key's position: 0 for left, 1 for right.</param>
    private static EnamelButton Key(EnamelButton key, int place)
    {
        (key.Width, key.Height, key.Position) = (KeyWidth, 56, new Vector2(End - KeyWidth / 2 - (1 - place) * (KeyWidth + 8), 0));
        return key;
    }

    private void Answer(bool accepts)
    {
        if (player is not null)
            Friendships.Answer(player, accepts, parent.UpdateFriendList);
    }

    private void DeleteFriend()
    {
        if (player is not null)
            Friendships.End(player, parent.UpdateFriendList);
    }

    private void OpenChannel()
    {
        if (player is not null)
            parent.ChangeRoom(RoomTalk.Private, player.Name, player.UID);
    }
}
