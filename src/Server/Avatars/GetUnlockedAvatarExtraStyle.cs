using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

public sealed class GetUnlockedAvatarExtraStyle : Command
{
    public override object Run(Call call)
    {
        List<AvatarStyleObject> owned = call.Tables.Rows<AvatarStyleObject>()
            .FindAll(style => style.itemID >= 0 && call.Player.Count(GoodsKind.Item, style.itemID) > 0);
        return new AvatarExtraStyle
        {
            clothesIDs = Of(AvatarPart.clothes),
            faceIDs = Of(AvatarPart.face),
            hairIDs = Of(AvatarPart.hair),
            hairColorIDs = Of(AvatarPart.hairColor),
            skinColorIDs = Of(AvatarPart.skinColor),
            eyesColorIDs = Of(AvatarPart.eyesColor),
        };

        List<int> Of(AvatarPart part) => [.. owned.Where(style => style.avatarPart == part).Select(static style => style.index).Distinct()];
    }
}
