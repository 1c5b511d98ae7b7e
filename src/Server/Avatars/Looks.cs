using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

/// <summary>How a player's figure looks: a number for each part.</summary>
public abstract class Look : Command
{
    public int clothesID;
    public required int faceID;
    public required int hairID;
    public required int hairColorID;
    public required int skinColorID;
    public required int eyesColorID;

    private const int AnyGender = -1;

    /// <summary>Gives the figure this look, if everything in it is free or unlocked.</summary>
    protected void Dress(Call call, AvatarObject avatar)
    {
        List<AvatarStyleObject> styles = call.Tables.Rows<AvatarStyleObject>("AvatarStyle.txt");
        AvatarExtraStyle unlocked = call.Own<UnlockedLooks>().styles;
        Check(AvatarPart.clothes, avatar.gender, clothesID, unlocked.clothesIDs);
        Check(AvatarPart.face, avatar.gender, faceID, unlocked.faceIDs);
        Check(AvatarPart.hair, avatar.gender, hairID, unlocked.hairIDs);
        Check(AvatarPart.hairColor, AnyGender, hairColorID, unlocked.hairColorIDs);
        Check(AvatarPart.skinColor, AnyGender, skinColorID, unlocked.skinColorIDs);
        Check(AvatarPart.eyesColor, AnyGender, eyesColorID, unlocked.eyesColorIDs);
        (avatar.clothesID, avatar.faceID, avatar.hairID) = (clothesID, faceID, hairID);
        (avatar.hairColorID, avatar.skinColorID, avatar.eyesColorID) = (hairColorID, skinColorID, eyesColorID);

        void Check(AvatarPart part, int gender, int index, List<int>? extra) => Refusal.Unless(
            styles.Exists(style => style.avatarPart == part && style.index == index && (gender == AnyGender || style.gender == gender)
                && (style.itemID < 0 || extra?.Contains(index) == true)),
            "error_StyleNotOwned");
    }
}

/// <summary>The styles that a player has beside the free ones.</summary>
public sealed class UnlockedLooks
{
    public AvatarExtraStyle styles = new()
    {
        clothesIDs = [], faceIDs = [], hairIDs = [], hairColorIDs = [], skinColorIDs = [], eyesColorIDs = [],
    };
}
