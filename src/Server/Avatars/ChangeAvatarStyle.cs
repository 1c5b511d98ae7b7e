namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarStyle(Requests.ChangeAvatarStyle asked) : Look
{
    /// <summary>Sent as a good reply, since the editor only stays open when it finds the word there.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Dress(
            call, call.Player.Avatar,
            asked.clothesID, asked.faceID, asked.hairID, asked.hairColorID, asked.skinColorID, asked.eyesColorID);
        return "success";
    }
}
