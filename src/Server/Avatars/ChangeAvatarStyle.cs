namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarStyle(Requests.ChangeAvatarStyle asked) : Look
{
    /// <summary>The editor stays open when it finds the word in a good reply.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Dress(
            call, call.Player.Avatar,
            asked.clothesID, asked.faceID, asked.hairID, asked.hairColorID, asked.skinColorID, asked.eyesColorID);
        return "success";
    }
}
