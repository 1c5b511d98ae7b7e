using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lobby;

public sealed class GetActivityNow : Command
{
    public override object Run(Call call) => Running(call);

    public static List<ActivityDataObject> Running(Call call) =>
    [
        .. call.Tables.OwnRows<ActivityDataObject>().Where(activity => IsOn(activity, call.Now.Date)),
        .. Festival.Activities(call.Tables, call.Now.Date),
    ];

    /// <summary>A current activity of a type, such as a sale.</summary>
    public static ActivityDataObject? Find(Call call, string type, Predicate<ActivityDataObject>? concerns = null) =>
        Running(call).Find(activity => activity.type == type && concerns?.Invoke(activity) != false);

    /// <summary>An amount that the player gets, as changed by a current activity.</summary>
    public static int Scale(Call call, string type, int value) => Find(call, type)?.Scale(value) ?? value;

    private static bool IsOn(ActivityDataObject activity, DateTime now) =>
        DateTimeTextConverter.TryParse(activity.startTime, out DateTime start) && start <= now && now < start.AddSeconds(activity.duration);
}
