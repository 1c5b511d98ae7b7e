namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarName : Command
{
    public required string avatarName;

    public override object Run(Call call)
    {
        call.Player.Avatar.name = AvatarNames.Check(avatarName);
        return call.Player.DescribeAvatar();
    }
}
