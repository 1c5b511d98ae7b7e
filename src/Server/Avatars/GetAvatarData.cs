namespace Vellmarch.Server.Avatars;

public sealed class GetAvatarData : Query
{
    public override object Run(Call call) => call.Player.DescribeAvatar();
}
