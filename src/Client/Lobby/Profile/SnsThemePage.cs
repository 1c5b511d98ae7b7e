using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>The backgrounds for the profile. A press shows one at once; it is saved only when the player confirms it.</summary>
public sealed class SnsThemePage : CloseUpPage
{
    public const string Address = "/snsthemepage/";

    private const int Columns = 2;
    private const float Gap = 10, FootHeight = 88;

    private ProfileScene scene = null!;
    private Chooser<UserProfileBackgroundObject, BackgroundCard> userBGlist = null!;
    private EnamelButton keep = null!;

    public override string URL => Address;

    private static int Kept => ClientData.instance.AvatarData?.profileBackground ?? -1;

    public override void OnOpen(string[] param)
    {
        scene.Show(ClientData.instance.AvatarData);
        userBGlist.Records = ClientData.instance.userData is { } account && ClientData.GetAllUserProfileBackgroundData() is { } places
            ? [.. places.Where(place => place.IsOpenTo(account, ClientData.GetItemData))]
            : [];
        userBGlist.Choose();
        base.OnOpen(param);
    }

    protected override Widget MakeGround() => scene = new ProfileScene();

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Profile_place";
        Children.Add(userBGlist = new(
            Frame, new(BackgroundCard.CardWidth + Gap, BackgroundCard.CardHeight + Gap, Columns),
            static press => new BackgroundCard { Clicked = press },
            static (card, place, isChosen) => card.Show(place, isChosen, place.id == Kept))
        {
            Name = "places", NameOf = static place => Caption.Get(BackgroundCard.CaptionOf(place)), Changed = TryOn,
            Position = new Vector2(UserProfilePage.SheetX, 0),
        });
        userBGlist.Head.Offer(order: false, filter: false);
        userBGlist.AddFoot(FootHeight, keep = new GoldButton
        {
            Name = "keep", Caption = "Profile_keep", Icon = "CheckBold", Width = 320, Height = 56, Clicked = ChangeUserProfileBackground,
        });
    }

    private void TryOn()
    {
        keep.Enabled = userBGlist.Current is { } chosen && chosen.id != Kept;
        if (userBGlist.Current is not { } place)
            return;
        scene.ShowPlace(place.bundleAsset ?? "");
    }

    private void ChangeUserProfileBackground()
    {
        if (userBGlist.Current is { } place)
            CoroutineHub.GetInstance().StartOnce(
                nameof(ChangeUserProfile), Profiles.Change(new ChangeUserProfile { backgroundID = place.id }, _ => Close()));
    }
}
