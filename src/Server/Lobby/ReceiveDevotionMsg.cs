using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>Messages from devoted units that the player has not read yet, the oldest first.</summary>
public sealed class DevotionMail
{
    public List<DevotionMsg> waiting = [];
}

/// <summary>Removes a message from a devoted unit and returns the next one.</summary>
public sealed class ReceiveDevotionMsg(Requests.ReceiveDevotionMsg asked) : Command
{
    public override object Refused(string word, string text) => new Requests.ReceiveDevotionMsg.Received(word, null, 0);

    public override object Run(Call call)
    {
        List<DevotionMsg> waiting = call.Own<DevotionMail>().waiting;
        int read = waiting.FindIndex(message => message.unitID == asked.unitID);
        if (read >= 0)
            waiting.RemoveAt(read);
        UserDataObject account = call.Player.Account;
        (account.devotionMsg, account.devotionCount) = (waiting.FirstOrDefault(), waiting.Count);
        return new Requests.ReceiveDevotionMsg.Received("", account.devotionMsg, account.devotionCount);
    }
}
