namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarStyle(Requests.ChangeAvatarStyle asked) : Look
{
    public override object Run(Call call)
    {
        Dress(
            call, call.Player.Avatar,
            asked.clothesID, asked.faceID, asked.hairID, asked.hairColorID, asked.skinColorID, asked.eyesColorID);
        return "success";
    }
}
