using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

public sealed class ChangeUserProfile(Requests.ChangeUserProfile asked) : Command
{
    public override object Run(Call call)
    {
        AvatarObject avatar = call.Player.Avatar;
        UserDataObject account = call.Player.Account;
        if (asked.supportUnitID >= 0)
            account.supportFriendUnit = avatar.supportFriendUnit = call.Player.OwnUnit(asked.supportUnitID).id;
        if (asked.displayUnitID >= 0)
            account.displayUnit = avatar.displayUnit = call.Player.OwnUnit(asked.displayUnitID).id;
        if (asked.backgroundID >= 0)
        {
            UserProfileBackgroundObject? background = call.Tables.Find<UserProfileBackgroundObject>(asked.backgroundID);
            Refusal.Unless(background?.IsOpenTo(account, call.Tables.Item) == true, "error_BackgroundNotOwned");
            avatar.profileBackground = asked.backgroundID;
        }
        if (asked.profileIntro != "")
            avatar.profileIntro = PlayerText.Lines(asked.profileIntro, Requests.ChangeUserProfile.LongestIntro);
        return call.Player.DescribeAvatar();
    }
}
