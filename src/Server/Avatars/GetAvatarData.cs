namespace Vellmarch.Server.Avatars;

public sealed class GetAvatarData : Command
{
    public override object Run(Call call) => call.Player.DescribeAvatar();
}
