using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lobby;

/// <summary>What is on for everybody at the moment, from the table Server/Activities.json. Durations are in seconds.</summary>
public sealed class GetActivityNow : Query
{
    public override object Run(Call call) => Running(call);

    public static List<ActivityDataObject> Running(Call call) =>
        call.Server.Tables.Own<List<ActivityDataObject>>("Activities.json").FindAll(activity =>
            DateTimeTextConverter.TryParse(activity.startTime, out DateTime start) && start <= call.Now.Date && call.Now.Date < start.AddSeconds(activity.duration));

    /// <summary>A price or cost as a running activity changes it.</summary>
    public static int Scale(Call call, string type, int value, Predicate<ActivityDataObject>? concerns = null) =>
        Running(call).Find(activity => activity.type == type && concerns?.Invoke(activity) != false) is { } found ? (int)((long)value * found.value / 1000) : value;
}
