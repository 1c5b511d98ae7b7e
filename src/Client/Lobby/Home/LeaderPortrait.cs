using Vellmarch.Client.Models;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The face of the player's own figure; it is drawn again when the look has changed.</summary>
public sealed class LeaderPortrait : MyUnitSprite
{
    private AvatarObject? shown;

    public LeaderPortrait() => (IsSmallCard, Fit) = (true, PictureFit.Cover);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (ClientData.instance.AvatarData is not { } look || look == shown)
            return;
        shown = look;
        Setup(look);
    }

    protected override void Paint(Engine.Interface.Drawing.Ui ui)
    {
        base.Paint(ui);
        ui.Sprite("card.frame.5", Box.Inset(-3));
    }
}
