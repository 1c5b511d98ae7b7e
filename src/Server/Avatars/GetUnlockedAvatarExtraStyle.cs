namespace Vellmarch.Server.Avatars;

public sealed class GetUnlockedAvatarExtraStyle : Query
{
    public override object Run(Call call) => call.Own<UnlockedLooks>().styles;
}
