using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

public sealed class ReceiveDevotionMsg(Requests.ReceiveDevotionMsg asked) : Command
{
    public override object Run(Call call)
    {
        List<DevotionMsg> waiting = call.Own<DevotionMail>().waiting;
        int read = waiting.FindIndex(message =>
            message.unitID == asked.unitID && (asked.eventName ?? message.eventName) == message.eventName);
        if (read >= 0)
            waiting.RemoveAt(read);
        UserDataObject account = call.Player.Account;
        DevotionMail.ShowNext(account, waiting);
        return new Requests.ReceiveDevotionMsg.Received("", account.devotionMsg, account.devotionCount);
    }
}
