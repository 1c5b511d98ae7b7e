namespace Vellmarch.Client.App.Avatars;

/// <summary>
/// The styles that suit a figure, and which of them its player has: those that cost nothing and those that were unlocked.
/// </summary>
public sealed class AvatarStyles(int gender, AvatarExtraStyle? unlocked)
{
    /// <summary>Leaves out locked styles, for a new figure, which has nothing to unlock yet.</summary>
    public bool ShowsOwnOnly { get; init; }

    /// <summary>The styles of a part to choose from, also those that the player still lacks. Colours are the same for everybody.</summary>
    public List<AvatarStyleObject> All(AvatarPart part) => ShowsOwnOnly ? Own(part) :
        [.. ClientData.GetAvatarPartStyleObjects(part, GenderFor(part)).DistinctBy(static style => style.index)];

    public List<AvatarStyleObject> Own(AvatarPart part) =>
    [
        .. CharactorGen.GetAvatarStyleList(gender, part)
            .Concat(ClientData.GetExtraStyleList(part, UnlockedOf(part) ?? [], GenderFor(part)))
            .DistinctBy(static style => style.index),
    ];

    public bool IsOwn(AvatarStyleObject style) => Own(style.avatarPart).Exists(own => own.index == style.index);

    public string NameOf(AvatarPart part, int index) => Own(part).Find(style => style.index == index)?.styleName ?? "";

    /// <summary>Changes a look to the next style that the player has; after the last one, to the first.</summary>
    public void TakeNext(AvatarPart part, CharactorGen look)
    {
        List<AvatarStyleObject> own = Own(part);
        int now = own.FindIndex(style => style.index == look.GetCurrectStyleInAvatarStyleIndexByParts(part));
        if (own.Count > 0)
            look.Take(own[(now + 1) % own.Count]);
    }

    public static bool IsColor(AvatarPart part) => part is AvatarPart.hairColor or AvatarPart.eyesColor or AvatarPart.skinColor;

    private int GenderFor(AvatarPart part) => IsColor(part) ? AvatarStyleObject.AnyGender : gender;

    private List<int>? UnlockedOf(AvatarPart part) => part switch
    {
        AvatarPart.face => unlocked?.faceIDs,
        AvatarPart.hair => unlocked?.hairIDs,
        AvatarPart.clothes => unlocked?.clothesIDs,
        AvatarPart.hairColor => unlocked?.hairColorIDs,
        AvatarPart.eyesColor => unlocked?.eyesColorIDs,
        AvatarPart.skinColor => unlocked?.skinColorIDs,
        _ => null,
    };
}
