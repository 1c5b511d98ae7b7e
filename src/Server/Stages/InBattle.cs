using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public sealed class CommitAutoBattle : Command
{
    private const string Free = "continuousLevelNoConsume";

    public override object Run(Call call)
    {
        StageCache? stage = call.Player.Account.stageCache;
        Refusal.Unless(stage is { auto: true }, BattleResult.NoStage);
        if (stage.ContinuousNowNumber > 1)
            return Free;
        call.Player.Take(Player.Item, ItemDataObject.AutoPlay, 1);
        return "ok";
    }
}

public sealed class UseItemInBattle(Requests.UseItemInBattle asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.stageCache != null, BattleResult.NoStage);
        UnitDataObject? kind = call.Tables.Unit(call.Player.OwnUnit(asked.unitID).id);
        (int item, int count) = (asked.useType, kind) switch
        {
            ("UnitChange", { change: { } change }) => (change.itemID, change.itemNum),
            ("NaturalSkill", { naturalSkill: { } skill }) => (skill.itemID, skill.itemNum),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        if (item < 0)
            return "";
        call.Player.Take(Player.Item, item, count);
        Dictionary<int, int> paid = call.Own<OpenStage>().paidItems;
        paid[item] = paid.GetValueOrDefault(item) + count;
        return "";
    }
}
