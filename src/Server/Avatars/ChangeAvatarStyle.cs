namespace Vellmarch.Server.Avatars;

public sealed class ChangeAvatarStyle : Look
{
    /// <summary>The editor stays open when it finds the word in a good reply.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Dress(call, call.Player.Avatar);
        return "success";
    }
}
