using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public sealed class CommitAutoBattle : Command
{
    public override object Run(Call call)
    {
        StageCache? stage = call.Player.Account.stageCache;
        Refusal.Unless(stage is { auto: true }, BattleResult.NoStage);
        if (stage.paid.lunch)
            return Requests.CommitAutoBattle.Free;
        call.Player.Take(Goods.Item(ItemDataObject.AutoPlay));
        stage.paid.lunch = true;
        return "ok";
    }
}

public sealed class UseItemInBattle(Requests.UseItemInBattle asked) : Command
{
    public override object Run(Call call)
    {
        StageCache? stage = call.Player.Account.stageCache;
        Refusal.Unless(stage != null, BattleResult.NoStage);
        Refusal.Unless(asked.used is null or >= 0);
        bool isLent = call.Own<OpenStage>() is { allyUID: not "" } open && open.allyUnit == asked.unitID;
        UnitDataObject? kind = call.Tables.Unit(isLent ? asked.unitID : call.Player.OwnUnit(asked.unitID).id);
        (int item, int count) = (asked.useType, kind) switch
        {
            ("UnitChange", { change: { } change }) => (change.itemID, change.itemNum),
            ("NaturalSkill", { naturalSkill: { } skill }) => (skill.itemID, skill.itemNum),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        if (item < 0)
            return "";
        int paid = stage.paid.items.GetValueOrDefault(item);
        // What was taken before the game was closed, and not used, need not be paid again.
        if (paid - (asked.used ?? paid) >= count)
            return "";
        call.Player.Take(Goods.Item(item, count));
        stage.paid.items[item] = paid + count;
        return "";
    }
}
