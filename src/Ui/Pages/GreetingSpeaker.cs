using System.Globalization;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Pages;

/// <summary>The greetings of units for the player. Some of them belong to certain days.</summary>
public static class GreetingSpeaker
{
    private sealed class GreetingDialogObject
    {
        public string[] message { get; set; } = [];
        public string dateBegin { get; set; } = "";
        public string dateEnd { get; set; } = "";

        public bool IsFor(DateTime day) =>
            DateTime.TryParse(dateBegin, CultureInfo.InvariantCulture, out DateTime begin)
            && DateTime.TryParse(dateEnd, CultureInfo.InvariantCulture, out DateTime end)
            && begin <= day && day < (end.TimeOfDay == TimeSpan.Zero ? end.AddDays(1) : end);
    }

    /// <summary>One of a unit's greetings for today; "" when it has none, as the player's own figure.</summary>
    public static string GetGreetingMsg(int unitID)
    {
        if (UnitDataObject.IsMyMainUnit(unitID) || ClientData.GetUnitData(unitID) is not { CV_Dialog: > 0 and int number })
            return "";
        string text = FileManager.LoadText($"GreetingDialog/gt_{number}");
        DateTime today = Clock.Now.LocalDateTime;
        if (!Json.TryRead(text, out GreetingDialogObject[]? all)
            || Array.Find(all, greeting => greeting.IsFor(today)) is not { message: { Length: > 0 } lines })
            return "";
        return lines[Random.Shared.Next(lines.Length)]
            .Replace("<name>", ClientData.instance.AvatarData?.name ?? "", StringComparison.Ordinal);
    }
}
