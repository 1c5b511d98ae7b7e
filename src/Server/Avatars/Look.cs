using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

/// <summary>The look of a player's figure: a number for each part.</summary>
public abstract class Look : Command
{
    /// <summary>Gives the figure this look, if everything in it is free or unlocked.</summary>
    protected static void Dress(
        Call call, AvatarObject avatar, int clothesID, int faceID, int hairID, int hairColorID, int skinColorID, int eyesColorID)
    {
        List<AvatarStyleObject> styles = call.Tables.Rows<AvatarStyleObject>();
        Player? player = call.FindPlayer(call.UID);
        Check(AvatarPart.clothes, avatar.gender, clothesID);
        Check(AvatarPart.face, avatar.gender, faceID);
        Check(AvatarPart.hair, avatar.gender, hairID);
        Check(AvatarPart.hairColor, AvatarStyleObject.AnyGender, hairColorID);
        Check(AvatarPart.skinColor, AvatarStyleObject.AnyGender, skinColorID);
        Check(AvatarPart.eyesColor, AvatarStyleObject.AnyGender, eyesColorID);
        (avatar.clothesID, avatar.faceID, avatar.hairID) = (clothesID, faceID, hairID);
        (avatar.hairColorID, avatar.skinColorID, avatar.eyesColorID) = (hairColorID, skinColorID, eyesColorID);

        void Check(AvatarPart part, int gender, int index) => Refusal.Unless(
            styles.Exists(style => style.avatarPart == part && style.index == index
                && (gender == AvatarStyleObject.AnyGender || style.gender == gender)
                && (style.itemID < 0 || player?.Count(GoodsKind.Item, style.itemID) > 0)),
            "error_StyleNotOwned");
    }
}
