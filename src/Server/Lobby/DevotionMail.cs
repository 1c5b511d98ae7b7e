using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lobby;

/// <summary>Messages from devoted units that the player has not read yet, the oldest first.</summary>
public sealed class DevotionMail
{
    public List<DevotionMsg> waiting = [];

    /// <summary>Adds the letters that a unit writes as its devotion grows.</summary>
    public static void Write(Call call, UnitObject unit, int before, int now)
    {
        List<DevotionMsg> waiting = call.Own<DevotionMail>().waiting;
        int writer = call.Tables.Unit(unit.id)!.origID;
        waiting.AddRange(call.Tables.Rows<DevotionLetter>()
            .Where(letter => letter.unit == writer && letter.devotion > before && letter.devotion <= now)
            .Select(letter => new DevotionMsg { unitID = unit.id, eventName = letter.story }));
        ShowNext(call.Player.Account, waiting);
    }

    /// <summary>Has the client show the oldest of the waiting letters.</summary>
    public static void ShowNext(UserDataObject account, List<DevotionMsg> waiting) =>
        (account.devotionMsg, account.devotionCount) = (waiting.FirstOrDefault(), waiting.Count);
}
