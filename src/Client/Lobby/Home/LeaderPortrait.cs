using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The face of the player's own figure, drawn again when the look changes.</summary>
public sealed class LeaderPortrait : MyUnitSprite
{
    public LeaderPortrait()
    {
        (IsSmallCard, Fit) = (true, PictureFit.Cover);
        Parts.Add(new Follows(Topic.Figure, Draw));
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        pen.Sprite("card.frame.5", Box.Inset(-3));
    }

    private void Draw()
    {
        if (ClientData.instance.AvatarData is { } look)
            Setup(look);
    }
}
