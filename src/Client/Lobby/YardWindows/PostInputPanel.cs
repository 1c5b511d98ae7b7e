using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The input of a chat message, in the yard.</summary>
public sealed class PostInputPanel() : EntryPanel("Chat_hint", SocialLimits.Post)
{
    public override string URL => "/postinputpanel/";

    public void Empty() => InputBox.Value = "";

    /// <summary>Puts refused words back into the field.</summary>
    public void GiveBack(string words) => InputBox.GiveBack(words);

    protected override bool Take(string entry)
    {
        if (entry == "")
        {
            Tell("SnsErr_Title", "SnsErr_WordCountMin");
            return false;
        }
        UIFrameManager.GetPage<SNSPanel>()?.Post(entry);
        return true;
    }
}
