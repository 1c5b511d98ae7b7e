using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>The places in which a profile can stand. A press tries one on at once; it stays when the player keeps it.</summary>
public sealed class SnsThemePage : CloseUpPage
{
    private const int Columns = 2;
    private const float Gap = 10, FootHeight = 88;

    private ProfileScene scene = null!;
    private Chooser<UserProfileBackgroundObject, BackgroundCard> userBGlist = null!;
    private EnamelButton keep = null!;
    private int kept;

    public override string URL => "/snsthemepage/";

    public void Show(AvatarObject profile, IReadOnlyList<UserProfileBackgroundObject> places)
    {
        kept = profile.profileBackground;
        scene.Show(profile);
        userBGlist.Records = places;
        userBGlist.Choose(places.Where(place => place.id == kept));
    }

    public void Choose(UserProfileBackgroundObject place) => userBGlist.Choose(place);

    protected override Widget MakeGround() => scene = new ProfileScene();

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Profile_place";
        Children.Add(userBGlist = new(
            Frame, new(BackgroundCard.CardWidth + Gap, BackgroundCard.CardHeight + Gap, Columns), static press => new BackgroundCard { Clicked = press },
            (card, place, isChosen) => card.Show(place, isChosen, place.id == kept))
        {
            Name = "places", NameOf = static place => Caption.Get(BackgroundCard.CaptionOf(place)), Changed = TryOn, Position = new Vector2(UserProfilePage.SheetX, 0),
        });
        userBGlist.Head.Offer(order: false, filter: false);
        userBGlist.AddFoot(FootHeight, keep = new GoldButton { Name = "keep", Caption = "Profile_keep", Icon = "CheckBold", Width = 320, Height = 56 });
    }

    private void TryOn()
    {
        if (userBGlist.Current is not { } place)
            return;
        scene.ShowPlace(place.bundleAsset ?? "");
        keep.Enabled = place.id != kept;
    }
}
