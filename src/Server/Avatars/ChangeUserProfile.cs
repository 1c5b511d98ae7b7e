using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

/// <summary>Changes what others see of a player. -1 leaves a value as it is.</summary>
public sealed class ChangeUserProfile : Command
{
    private const int LongestIntro = 100;

    public int supportUnitID = -1;
    public int displayUnitID = -1;
    public int backgroundID = -1;
    public string profileIntro = "";

    public override object Run(Call call)
    {
        AvatarObject avatar = call.Player.Avatar;
        UserDataObject account = call.Player.Account;
        if (supportUnitID >= 0)
            account.supportFriendUnit = avatar.supportFriendUnit = call.Player.OwnUnit(supportUnitID).id;
        if (displayUnitID >= 0)
            account.displayUnit = avatar.displayUnit = call.Player.OwnUnit(displayUnitID).id;
        if (backgroundID >= 0)
        {
            UserProfileBackgroundObject? background = call.Tables.Rows<UserProfileBackgroundObject>("UserProfileBackground.json")
                .Find(row => row.id == backgroundID);
            Refusal.Unless(background != null, "error_BackgroundNotOwned");
            Refusal.Unless(background.itemID < 0 || call.Player.Count(Player.Item, background.itemID) > 0, "error_BackgroundNotOwned");
            avatar.profileBackground = backgroundID;
        }
        if (profileIntro != "")
        {
            Refusal.Unless(profileIntro.Length <= LongestIntro, "error_TextTooLong");
            avatar.profileIntro = profileIntro;
        }
        return call.Player.DescribeAvatar();
    }
}
