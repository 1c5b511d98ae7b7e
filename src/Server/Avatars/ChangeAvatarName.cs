namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarName(Requests.ChangeAvatarName asked) : Command
{
    public override object Run(Call call)
    {
        call.Player.Avatar.name = AvatarNames.Check(asked.avatarName);
        return call.Player.DescribeAvatar();
    }
}
