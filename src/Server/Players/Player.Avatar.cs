using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>The figure with up-to-date numbers of the player's profile.</summary>
    public AvatarObject DescribeAvatar()
    {
        AvatarObject avatar = Avatar;
        avatar.publicID = Account.publicID;
        avatar.titleID = Account.titleID;
        avatar.guildName = Account.guildName;
        avatar.unitsAmount = Units.Count;
        avatar.friendsAmount = Account.friends?.Count ?? 0;
        avatar.weaponsAmount = (Account.weapons?.Count ?? 0) + (Account.equipments?.Values.Sum(static carried => carried.Count) ?? 0);
        avatar.titleAmount = work.Find<Titles.TitleBook>(UID)?.received.Count ?? 0;
        return avatar;
    }
}
