using System.Globalization;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Remembers when the player refused supplies, and allows the next question after almost a day.</summary>
public static class SupplyReminder
{
    private const int HoursOfRest = 23;
    private const string RefusedFlag = "SupplySkillTime";

    public static bool MayAsk =>
        !DateTime.TryParse(ClientFlag.GetStr(RefusedFlag), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime refused)
        || (Clock.Now.LocalDateTime - refused).Duration().TotalHours > HoursOfRest;

    public static void NoteRefusal() => ClientFlag.SetStr(RefusedFlag, Clock.Now.LocalDateTime.ToString("o", CultureInfo.InvariantCulture));
}
